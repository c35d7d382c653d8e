// Goals, mail, days, petrol and credit: each reward is earned, and none can be taken twice.
#include "game/core/GameSceneID.h"
#include "game/data/tables/rows/Account.h"
#include "game/data/tables/rows/BuildType.h"
#include "game/data/tables/rows/Loot.h"
#include "services/motel/DayClock.h"
#include "services/motel/Limits.h"
#include "services/motel/Notices.h"
#include "services/motel/Timers.h"
#include "services/outings/Outings.h"
#include "tests/services/ServicesTest.h"

namespace services {
namespace {

class RewardsTest : public ServicesTest {
 protected:
  RewardsTest() {
    options.firstMotel = "NewAccount";
    options.tutorial = false;
    Restart();
    ada = servers->SignIn("Newcomer");
    Enter();
  }

  static constexpr int kFirstGoal = 1001;

  json::object Burst() {
    client.emplace(servers->GamePort());
    json::object told = client->Enter(ada);
    for (auto& [name, body] : client->TakePushes()) told[name] = std::move(body);
    return told;
  }

  void TakeDownAHeap() {
    const std::string heap = BuildingOf(BuildType::Rubbish1).buildingGUID;
    ASSERT_EQ(CodeOf(Ask("logic.buildHandler.tear", {{"buildingGUID", heap}})), Code::Ok);
  }
};

TEST_F(RewardsTest, AGoalIsCountedAnnouncedAndRewardedOnceByMail) {
  const json::object claim{{"achievementID", kFirstGoal}};
  EXPECT_NE(CodeOf(Ask("logic.achievementHandler.confirm", claim)), Code::Ok) << "it has not been reached";

  client->TakePushes();
  TakeDownAHeap();
  const json::object told = PushNamed(client->TakePushes(), "OnUpdateAchievement");
  EXPECT_EQ(IntAt(told, "/achievements/0/achievementID"), kFirstGoal);
  EXPECT_EQ(IntAt(told, "/achievements/0/achieved"), 1);

  EXPECT_EQ(CodeOf(Ask("logic.achievementHandler.confirm", claim)), Code::Ok);
  const json::object mail = PushNamed(client->TakePushes(), "OnUpdateEmails");
  EXPECT_NE(CodeOf(Ask("logic.achievementHandler.confirm", claim)), Code::Ok) << "its reward has been sent";

  const json::object read{{"emailID", IntAt(mail, "/emails/0/emailID")}};
  const int before = Owned(Fuel(0));
  EXPECT_EQ(CodeOf(Ask("logic.emailHandler.read", read)), Code::Ok);
  const int after = Owned(Fuel(0));
  EXPECT_GT(after, before);
  EXPECT_NE(CodeOf(Ask("logic.emailHandler.read", read)), Code::Ok);
  EXPECT_EQ(Owned(Fuel(0)), after);
}

// The dog's errand and agent work take minutes, during which the next goal would stay hidden.
TEST_F(RewardsTest, AGoalToSendTheDogOrAHeroOutIsReachedAtTheDeparture) {
  const json::object hero{{"heroGUID", Stored().heroes.at(0).heroGUID}};
  for (const auto& [goal, route, body] :
       {std::tuple{1010, "logic.marchHandler.start", json::object{}}, {1012, "logic.oemHandler.start", hero}}) {
    client->TakePushes();
    ASSERT_EQ(CodeOf(Ask(route, body)), Code::Ok) << route;
    const json::object told = PushNamed(client->TakePushes(), "OnUpdateAchievement");
    EXPECT_EQ(IntAt(told, "/achievements/0/achievementID"), goal);
    EXPECT_EQ(IntAt(told, "/achievements/0/achieved"), 1);
  }
}

TEST_F(RewardsTest, AnAnswerThatIsLostHasGivenOnceAndTheBurstSaysSo) {
  TakeDownAHeap();
  for (const auto& [route, body] :
       {std::pair{"logic.achievementHandler.confirm", json::object{{"achievementID", 1001}}},
        {"logic.daycountHandler.award", json::object{{"days", json::array{1}}}},
        {"logic.commHandler.gasbonus", json::object{}},
        {"logic.chargeHandler.free", json::object{}}}) {
    servers->Faults().DropAfter(route);
    EXPECT_TRUE(Ask(route, body).empty()) << route;
    Burst();
    EXPECT_NE(CodeOf(Ask(route, body)), Code::Ok) << route;
  }
  const json::object told = Burst();
  EXPECT_EQ(IntAt(told, "/OnUpdateAchievement/achievements/0/received"), 1);
  EXPECT_EQ(IntAt(told, "/OnUpdateAliveDays/days/0/day"), 1);
  EXPECT_EQ(IntAt(told, "/resource/gasbonus"), 0);
  EXPECT_GT(IntAt(told, "/OnUpdateGasBonus/nextTimeLeft"), 0);
  EXPECT_EQ(IntAt(told, "/OnUpdateTimeLimit/limits/0/limitType"), int(LimitType::FREE_CHARGE));
  EXPECT_EQ(json::value(told).at_pointer("/OnUpdateEmails/emails").as_array().size(), 2u)
      << "the welcome, and one more";
}

TEST_F(RewardsTest, EveryDayBringsItsRewardAndItsPetrol) {
  const json::object both{{"days", json::array{1, 2}}};
  EXPECT_NE(CodeOf(Ask("logic.daycountHandler.award", both)), Code::Ok) << "the second is still to come";
  const json::object taken = Ask("logic.commHandler.gasbonus");
  EXPECT_EQ(CodeOf(taken), Code::Ok);
  Edit([&](Player& player) { EXPECT_EQ(IntAt(taken, "/nextTimeLeft"), SecondsToMorning(player)); });
  EXPECT_EQ(CodeOf(Ask("logic.commHandler.gasbonus")), Code{1997});

  Edit([](Player& player) { BeginDay(player, 2); });
  client->TakePushes();
  EXPECT_EQ(CodeOf(Ask("logic.commHandler.gasbonus")), Code::Ok);
  EXPECT_EQ(CodeOf(Ask("logic.daycountHandler.award", both)), Code::Ok) << "neither was used up by the refusal";
}

// For petrol, credit and relief, the game reads only the resources of the message.
TEST_F(RewardsTest, GoodsThatComeInTheSameMomentAreToldAsWell) {
  EXPECT_EQ(CodeOf(Ask("logic.commHandler.gasbonus")), Code::Ok);
  client->TakePushes();
  Edit([](Player& player) {
    player.Give({ItemType::Material_Chip, 1006, 1});
    FinishTimer(player, *FindIn(player.account.timers, [](const Timer& timer) { return timer.kind == "PetrolRun"; }));
  });
  const auto pushes = client->TakePushes();
  EXPECT_EQ(IntAt(PushNamed(pushes, "OnUpdateGasBonus"), "/resource/gasbonus"), 1);
  EXPECT_EQ(IntAt(PushNamed(pushes, "OnUpdateItems"), "/items/0/itemID"), 1006);
}

// A goal that no happening can move, or whose reward is empty, would end the chain for good.
TEST_F(RewardsTest, TheChainGoesOnToTheTopOfTheTower) {
  std::vector<int> orders;
  int towerLevel = 0;
  for (const auto& [id, goal] : design.All<game::AchievementFixData>()) {
    orders.push_back(goal->order);
    EXPECT_GT(goal->achieveCount, 0) << id;
    EXPECT_FALSE(goal->counts.empty()) << id;
    if (goal->counts == "Level" && BuildType(goal->countsID) == BuildType::SignalTower) {
      EXPECT_EQ(goal->achieveCount, towerLevel == 0 ? 2 : towerLevel + 1) << id;
      towerLevel = goal->achieveCount;
    }
  }
  EXPECT_EQ(towerLevel, 5);
  std::sort(orders.begin(), orders.end());
  EXPECT_EQ(std::unique(orders.begin(), orders.end()), orders.end()) << "two goals stand at one place";
}

TEST_F(RewardsTest, TheFirstDayWaitsForAName) {
  const int left = IntAt(Burst(), "/OnUpdateDay/day/leftTime");
  servers->SkipTime(100);
  EXPECT_EQ(IntAt(Burst(), "/OnUpdateDay/day/leftTime"), left);
  EXPECT_EQ(CodeOf(Ask("logic.commHandler.nickname", {{"nickname", "The Last Resort"}})), Code::Ok);
  servers->SkipTime(100);
  EXPECT_EQ(IntAt(Burst(), "/OnUpdateDay/day/leftTime"), left - 100);
}

TEST_F(RewardsTest, TheLogNamesEachKindOfHomecomingOnce) {
  const std::pair<game::GameSceneID, Notice> homecomings[] = {{game::GameSceneID::PVP_Fuel_Hsp, Notice::PVPBack},
                                                              {game::GameSceneID::PVE_Fuel_Beh, Notice::PVEBack},
                                                              {game::GameSceneID::OffLine_PVE021, Notice::DungeonBack}};
  for (const auto& [place, kind] : homecomings) {
    Edit([scene = int(place)](Player& player) {
      const std::string outing = SendOut(player, player.account.heroes.front(), scene, 60).guid;
      EXPECT_TRUE(BringHome(player, outing));
      EXPECT_TRUE(BringHome(player, outing)) << "a repeated report adds no line to the log";
    });
    const json::array log = Burst().at("OnUpdateMessage").at("messages").as_array();
    EXPECT_EQ(IntAt(log.back().as_object(), "/messageType"), int(kind));
  }
  Edit([](Player& player) {
    Outing& outing = SendOut(player, player.account.heroes.front(), int(game::GameSceneID::PVP_Fuel_Hsp), 60);
    outing.waits = true;
    EXPECT_TRUE(BringHome(player, std::string(outing.guid)));
  });
  EXPECT_EQ(Burst().at("OnUpdateMessage").at("messages").as_array().size(), std::size(homecomings))
      << "a hero who has only stood at the portal is not reported as back";
}

TEST_F(RewardsTest, TheLogKeepsTheLatestAndDoesNotRepeatItself) {
  Edit([](Player& player) {
    for (int i = 0; i < 100; ++i) Notify(player, Notice::CookingOK, {i}, Shown::InTheLog);
    for (int i = 0; i < 5; ++i) Notify(player, Notice::MakeDrug, {}, Shown::InTheLog);
  });
  const json::array log = Burst().at("OnUpdateMessage").at("messages").as_array();
  EXPECT_EQ(log.size(), 60u);
  EXPECT_EQ(IntAt(log.back().as_object(), "/messageType"), int(Notice::MakeDrug));
  EXPECT_EQ(IntAt(log[log.size() - 2].as_object(), "/messageType"), int(Notice::CookingOK));
}

}  // namespace
}  // namespace services
