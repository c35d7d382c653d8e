// The first days of a player's account, by clicks: a name for the motel, goals and their rewards, mail, the reward for
// a day, petrol and credit. Each reward must come once, also if the answer is lost.
#include <gmock/gmock.h>

#include "engine/ui/Widgets.h"
#include "engine/ui/events/Surprise.h"
#include "game/account/goals/GoalList.h"
#include "game/base/goal/GoalStep.h"
#include "game/base/heroes/NpcMgr.h"
#include "game/base/scene/BuildScene.h"
#include "game/data/Model.h"
#include "game/data/buildings/BuildingsInfo.h"
#include "game/data/depot/DepotInfo.h"
#include "game/data/outings/MarchMissionInfo.h"
#include "game/data/player/LoginInfo.h"
#include "game/data/player/PlayerInfo.h"
#include "game/data/social/AchievementInfo.h"
#include "game/data/social/AliveDaysInfo.h"
#include "game/data/social/EmailInfo.h"
#include "game/data/tables/StaticData.h"
#include "game/data/tables/rows/Account.h"
#include "game/data/tables/rows/BuildType.h"
#include "game/framework/ui/UIWindows.h"
#include "game/net/requests/AccountRequests.h"
#include "services/motel/Feature.h"
#include "tests/support/MotelTest.h"
#include "tests/support/engine/Player.h"
#include "tests/support/engine/Shots.h"

namespace game {
namespace {

using ui::Player;

class AccountStory : public GameTest {
 protected:
  AccountStory() {
    servers.reset();
    servers = std::make_unique<services::Services>(
        services::Options{.home = home, .content = content, .speed = 0, .seed = 7, .tutorial = false});
    Launch();
    SignIn("Ada");
  }

  // NameTheMotel also waits until the message box and the notices are gone.
  void NameTheMotel(const std::string& name) {
    Player::Type("InputNickName", name);
    Player::Click("OKBtn");
    ASSERT_TRUE(WaitUntil([&] { return model::Player().nickName == name; }));
    RunSeconds(0.5);
    EXPECT_TRUE(UIWindows::IsVisible(WindowID::NewAchievementPanel)) << "the player is already walking";
    RunSeconds(8, 0.1);
  }

  void Reach(int goal) {
    servers->WithPlayer(model::Player().userID, [&](services::Player& player) {
      const auto& row = player.design.Get<AchievementFixData>(goal);
      player.Report({.what = row.counts, .id = row.countsID, .amount = row.achieveCount, .type = row.countsType});
    });
    ASSERT_TRUE(WaitUntil([&] { return model::Achievements().allAchievement[goal].achieved == 1; }));
  }

  static int Amount(IdentityValueType resource) { return model::Player().currAssestsData.Get(resource); }
  static bool IsLed() {
    const Object* line = World::Current().FindByName("guide_parent");
    return line && std::ranges::any_of(line->Children(), &Object::IsActive);
  }
  // AskTheWayFor finishes all goals before the first one for which `isMeant` holds, and then asks to be shown the way.
  void AskTheWayFor(FunctionRef<bool(const AchievementFixData&)> isMeant) {
    for (const auto& goal : GoalsInOrder()) {
      if (isMeant(*goal)) break;
      model::Achievements().UpdateAchievementInfo({goal->achieveID, goal->achieveCount, 1, 1});
    }
    MsgCenter::SendMsgEasy(BuildAchievement::UpdateAchievementPanel);
    Player::Click("AchievementsPanel/TipsBtn");
    RunSeconds(0.5);
  }
  static float FromTheWayTo(Vec3 place) {
    float nearest = 1000;
    for (const Object* mark : World::Current().FindByName("guide_parent")->Children())
      if (mark->IsActive()) nearest = std::min(nearest, (mark->Position() - place).Length());
    return nearest;
  }
  static bool Shows(const char* button) { return Player::Find(button) != nullptr; }
};

TEST_F(AccountStory, ANewMotelIsNamedAndItsGoalsBringTheButtons) {
  EXPECT_FALSE(model::Player().dayReady);
  const int clock = model::Player().currTime;
  RunSeconds(5, 0.1);
  EXPECT_EQ(model::Player().currTime, clock) << "the first day has begun without a name";

  for (const char* seen : {"Write a name first", "Name the motel"}) {
    Player::Hold(Key::Return, true);
    Player::Hold(Key::Return, false);
    RunSeconds(0.2);
    EXPECT_TRUE(Player::Sees(seen)) << "a window that the player has opened answers at once";
  }
  const auto isLit = [] { return Player::Find("OKBtn")->Get<ui::Button>()->State() != ui::ControlState::Disabled; };
  EXPECT_FALSE(isLit());
  Player::Click("OKBtn");
  EXPECT_TRUE(Player::Sees("Write a name first"));
  MsgCenter::SendMsgEasy(UIMsgBoxTip::Hide);
  RunSeconds(0.5);
  Player::Type("The");  // the field still has the keys
  EXPECT_EQ(Player::Read("InputNickName"), "The");
  EXPECT_TRUE(isLit());
  Player::Click("RandomBtn");
  EXPECT_FALSE(Player::Read("InputNickName").empty());
  NameTheMotel("The Last Resort");
  EXPECT_EQ(model::Login().Nickname, "The Last Resort") << "others would see no name in a match";
  EXPECT_TRUE(WaitUntil([=] { return model::Player().currTime > clock; }));
  EXPECT_FALSE(model::Player().pause) << "the menu would not say that the day goes on";
  EXPECT_FALSE(UIWindows::IsVisible(WindowID::UserNickName));

  ASSERT_TRUE(Player::Sees("A bit of a tidy"));
  EXPECT_FALSE(Shows("RewardBtn"));
  KeepShot("first-goal");
  Player::Click("CloseBtn");
  RunSeconds(0.2);
  EXPECT_TRUE(Player::Sees("Day 1")) << "the banner waits until the goal has been read";
  EXPECT_FALSE(Shows("BigWareHouseBtn") || Shows("BaseBuildBtn"));
  Reach(1001);
  Player::Click("AchievementAbbrBtn");
  Player::Click("RewardBtn");
  ASSERT_TRUE(WaitUntil([] { return model::Mail().allEmail.Size() == 2; }));
  EXPECT_TRUE(Shows("BigWareHouseBtn"));
  EXPECT_FALSE(Shows("BaseBuildBtn"));
  RunSeconds(1, 0.1);
  KeepShot("reward-by-mail");

  const int fuel = Amount(IdentityValueType::Energy);
  RunSeconds(0.5);
  EXPECT_TRUE(UIWindows::IsVisible(WindowID::BuildEmailShow)) << "the mail with the reward opens by itself";
  servers->Faults().AnswerLate(EmailReadRequest::kRoute.route, std::chrono::milliseconds(500));
  Player::Click("GetItem");
  Player::Click("Back");
  Player::Click("'Welcome'");
  ASSERT_TRUE(WaitUntil([] { return model::Mail().allEmail.Size() == 1; }));
  EXPECT_GT(Amount(IdentityValueType::Energy), fuel);
  RunSeconds(0.5);
  EXPECT_TRUE(UIWindows::IsVisible(WindowID::BuildEmailShow)) << "the answer to one mail has closed another";
  Player::Click("Back");
  Player::Click("GetAll");
  ASSERT_TRUE(WaitUntil([] { return model::Mail().allEmail.Empty(); }));
  EXPECT_FALSE(Shows("ReadImage"));
  EXPECT_FALSE(RunUntil([] { return Player::Sees("Your reward is in the mail."); }, 4)) << "it has been taken";
  KeepShot("way-to-the-next-goal");
  EXPECT_TRUE(IsLed());
  EXPECT_TRUE(InStep());

  for (const GameSceneID scene : {GameSceneID::MainBuild_OffLineMap, GameSceneID::Main_Motel}) {
    LevelScene::scene()->ToScene(scene);
    WaitForScene(scene);
  }
  EXPECT_TRUE(RunUntil([] { return IsLed(); }, 5)) << "after a outing";
}

TEST_F(AccountStory, APlayerWhoWalksAtOnceIsToldTheGoalWithoutBeingStopped) {
  NameTheMotel("The Last Resort");
  Quit();
  Launch();
  Player::Hold(Key::D, true);
  SignIn("Ada");
  const Ref<Object> man = BuildScene::Current()->oldMan;
  const float start = man->Position().x;
  RunSeconds(1);
  EXPECT_GT(man->Position().x, start + 1);
  EXPECT_TRUE(Player::Sees("A bit of a tidy"));
  Player::Hold(Key::D, false);
  RunSeconds(1);
  EXPECT_FALSE(UIWindows::IsVisible(WindowID::NewAchievementPanel));
}

TEST_F(AccountStory, AMailWhoseAnswerIsLostIsNotOfferedAgain) {
  NameTheMotel("The Last Resort");
  Player::Click("CloseBtn");
  RunSeconds(3, 0.1);
  Player::Click("'Mail'");
  Player::Click("'Welcome'");
  servers->Faults().DropAfter(EmailReadRequest::kRoute.route);
  Player::Click("GetItem");
  ASSERT_TRUE(WaitUntil([] { return model::Mail().allEmail.Empty(); }));
  RunSeconds(0.5);
  EXPECT_FALSE(UIWindows::IsVisible(WindowID::BuildEmailShow));
  TakeErrors();  // about the lost line
}

TEST_F(AccountStory, TheDaysRewardPetrolAndCreditComeOnce) {
  NameTheMotel("The Last Resort");
  Player::Click("CloseBtn");
  RunSeconds(3, 0.1);  // while the first day is announced

  const float petrol = model::Player().gas;
  Player::Click("GasBtn");
  Player::Click("ReceiveBtn");
  ASSERT_TRUE(WaitUntil([&] { return model::Player().gas > petrol; }));
  EXPECT_FALSE(Shows("ReceiveBtn"));
  EXPECT_TRUE(Player::Sees("00:1"));
  Player::Click("CloseBtn");
  Player::Click("GasBtn");
  EXPECT_TRUE(Player::Sees("00:1")) << "it counts down as before";
  Player::Click("CloseBtn");

  Player::Click("TimeBoxBtn");
  servers->Faults().DropAfter("logic.daycountHandler.award");
  const int food = Amount(IdentityValueType::Food);
  Player::Click("click");
  ASSERT_TRUE(WaitUntil([&] { return Amount(IdentityValueType::Food) > food; })) << "the line has not come back";
  EXPECT_TRUE(InStep());
  MsgCenter::SendMsgEasy(UIMsgBoxTip::Hide);
  EXPECT_TRUE(Player::Sees("Claimed"));
  EXPECT_FALSE(Shows("click"));
  Player::Click("CloseBtn");

  Player::Click("ProfileBtn");
  Player::Click("CreditBtn");
  const int pb = Amount(IdentityValueType::PB);
  Player::Click("AddPBBtn");
  ASSERT_TRUE(WaitUntil([&] { return Amount(IdentityValueType::PB) == pb + 20; }));
  EXPECT_FALSE(Player::Find("AddPBBtn")->Get<ui::Button>()->interactable);
  EXPECT_TRUE(InStep());
}

TEST_F(AccountStory, TheRewardsOpenAtTheFirstThatIsDueAndStayThere) {
  NameTheMotel("The Last Resort");
  Player::Click("CloseBtn");
  servers->WithPlayer(model::Player().userID, [](services::Player& player) {
    player.account.day.dayCount = 12;
    const auto& claim = services::Features::All().routes.at(AliveDayRequest::kRoute.route);
    const services::Answer claimed = claim(player, {{"days", {1, 2, 3, 4, 5, 6, 7, 8}}});
    player.Push("OnUpdateAliveDays", {{"days", claimed.body.at("days")}, {"login", 12}});
  });
  ASSERT_TRUE(WaitUntil([] { return model::Player().loginDays == 12; }));
  Player::Click("TimeBoxBtn");
  for (const int due : {9, 10}) {
    RunSeconds(0.5);
    EXPECT_TRUE(Player::Sees(fmt::format("Day {}", due)));
    EXPECT_FALSE(Player::Sees("Day 3"));
    Player::Click("SurvivalRewardPanel/click");
    ASSERT_TRUE(WaitUntil([=] { return model::AliveDays().daysReceiveDic.Contains(due); }));
  }
  KeepShot("Story_rewards");
}

TEST_F(AccountStory, ANoteReachesTheManagementUnlessNothingIsTyped) {
  NameTheMotel("The Last Resort");
  Player::Click("CloseBtn");
  Player::Click("ProfileBtn");
  Player::Click("NoteBtn");
  Player::Click("SendButton");
  EXPECT_TRUE(Player::Sees("blank"));
  MsgCenter::SendMsgEasy(UIMsgBoxTip::Hide);
  RunSeconds(0.5);
  Player::Type("InputField", "\u3000");
  EXPECT_EQ(Player::Read("InputField"), "\u3000");
  Player::Click("SendButton");
  ASSERT_TRUE(WaitUntil([] { return Player::Sees("has been informed"); })) << "only an empty note is refused";
  MsgCenter::SendMsgEasy(UIMsgBoxTip::Hide);
  RunSeconds(0.5);
  Player::Click("ProfileBtn");
  Player::Click("NoteBtn");
  Player::Type("InputField", "More towels & fewer monsters.");
  KeepShot("note");

  world.SetPaused(true);
  RunFrames(1, 61);
  world.SetPaused(false);
  ASSERT_TRUE(WaitUntil([] { return !UIWindows::IsVisible(WindowID::BuildOpinion); }));
  WaitForScene(GameSceneID::Main_Motel);
  ASSERT_TRUE(WaitUntil([] { return UIWindows::IsVisible(WindowID::NewAchievementPanel); }));
  Player::Click("CloseBtn");
  Player::Click("ProfileBtn");
  Player::Click("NoteBtn");
  EXPECT_EQ(Player::Read("InputField"), "More towels & fewer monsters.") << "a long call leaves the letter as it was";
  Player::Click("SendButton");
  ASSERT_TRUE(WaitUntil([] { return Player::Sees("has been informed"); }));
  EXPECT_FALSE(ui::IgnoresKeys()) << "the player has opened it";
  EXPECT_FALSE(UIWindows::IsVisible(WindowID::BuildOpinion));
}

TEST_F(AccountStory, ShowMeLeadsToTheDogAnywhereInTheYard) {
  NameTheMotel("The Last Resort");
  AskTheWayFor([](const auto& goal) { return goal.way == GoalWay::FeedDog; });
  EXPECT_LT(FromTheWayTo(NpcMgr::Instance()->dogAI->Owner().Position()), 4) << "the dog may have trotted on since";
  for (const bool isAtHome : {false, true}) {
    model::Missions().dogAtHome = isAtHome;
    RunSeconds(2, 0.1);
    EXPECT_EQ(IsLed(), isAtHome);
  }
}

TEST_F(AccountStory, AGoalToStrengthenLeadsToWhatCanStillBeStrengthened) {
  NameTheMotel("The Last Resort");
  const auto only = [](BuildType type) { return model::Buildings().GetBuildingsWithType(type).at(0); };
  const auto workPlace = [&](BuildType type) { return only(type)->BuildGO()->GetWorkPoint(1).position; };
  AskTheWayFor([](const auto& goal) { return goal.way == GoalWay::Strengthen; });
  EXPECT_LT(FromTheWayTo(workPlace(BuildType::WaterPump)), 2);
  only(BuildType::WaterPump)->enhance = 1000;  // the pump's level allows no more
  RunSeconds(2, 0.1);
  EXPECT_LT(FromTheWayTo(workPlace(BuildType::TreatMent)), 2);
}

TEST_F(AccountStory, TheGuideLineStartsAnewFromAnAvatarThatHasLeftIt) {
  NameTheMotel("The Last Resort");
  AskTheWayFor([](const auto& goal) { return goal.way == GoalWay::Strengthen; });
  const auto* base = LevelScene::Scene<BuildScene>();
  const auto fromOldMan = [&] { return FromTheWayTo(base->oldMan->Position()); };
  EXPECT_LT(fromOldMan(), 2);
  const auto tower = model::Buildings().GetBuildingsWithType(BuildType::SignalTower).at(0);
  base->oldMan->SetPosition(tower->BuildGO()->GetWorkPoint(1).position);
  EXPECT_GT(fromOldMan(), 6);
  RunSeconds(2, 0.1);
  EXPECT_LT(fromOldMan(), 2);
}

TEST_F(AccountStory, AWayThatIsAskedForAgainIsDrawnAgain) {
  const auto smallestMark = [] {
    float smallest = 2;
    for (const Object* mark : World::Current().FindByName("guide_parent")->Children())
      if (mark->IsActive()) smallest = std::min(smallest, mark->LocalScale().x);
    return smallest;
  };
  NameTheMotel("The Last Resort");
  AskTheWayFor([](const auto& goal) { return goal.way == GoalWay::Strengthen; });
  const auto pump = Wanted{.way = GoalWay::Visit, .kind = int(BuildType::WaterPump)};
  const auto showMe = [] {
    Player::Click("AchievementAbbrBtn");
    Player::Click("AchievementsPanel/TipsBtn");
  };
  const std::pair<const char*, std::function<void()>> ways[] = {
      {"the goal", showMe}, {"a wish", [&] { ShowWish(pump, {}); }}, {"the same wish", [&] { ShowWish(pump, {}); }}};
  for (const auto& [what, ask] : ways) {
    RunSeconds(3, 0.05);
    ASSERT_EQ(smallestMark(), 1) << what;
    ask();
    RunSeconds(0.2, 0.05);
    EXPECT_LT(smallestMark(), 0.5f) << what;
  }
  for (const char* asked : {"once", "again"}) {
    ShowWish({.way = GoalWay::GoOut}, {});
    RunFrames(2);
    EXPECT_GT(Player::Find("AchievementFocusImg")->LocalScale().x, 2) << asked;
    RunSeconds(1, 0.05);
    EXPECT_EQ(Player::Find("AchievementFocusImg")->LocalScale().x, 1) << asked;
  }
}

TEST_F(AccountStory, ASerumInStockIsShownInTheWarehouseAndNoLongerInTheLaboratory) {
  NameTheMotel("The Last Resort");
  AskTheWayFor([](const auto& goal) { return goal.way == GoalWay::HandOut; });
  const auto ringsTheWarehouse = [] {
    const Object* ring = Player::Find("AchievementFocusImg");
    return ring &&
           (Player::PointToClick("BigWareHouseBtn") - ring->Get<ui::Rectangle>()->ScreenArea().Center()).Length() < 9;
  };
  EXPECT_FALSE(ringsTheWarehouse());
  const int serum = StaticData::Current().StaticFix<AchievementFixData>(model::Achievements().currAchieveID)->countsID;
  model::Depot().depotItemDic[ItemType::DIYPill].Set(serum, 1);
  RunSeconds(2, 0.1);
  EXPECT_TRUE(ringsTheWarehouse());
  EXPECT_FALSE(IsLed());
  KeepShot("serum-in-stock");
}

TEST_F(AccountStory, ARewardEarnedAheadOfItsTurnIsToldAndCanBeTaken) {
  constexpr int kFillThePump = 1011;
  NameTheMotel("The Last Resort");
  Player::Click("AchievementsPanel/CloseBtn");
  EXPECT_FALSE(Shows("ShowAchievement/Ready"));
  Reach(kFillThePump);
  EXPECT_TRUE(RunUntil([] { return Player::Sees("Goal reached: Running water"); }, 4));
  EXPECT_TRUE(Shows("ShowAchievement/Ready"));
  KeepShot("reached-ahead");
  Player::Click("ShowAchievement");
  RunSeconds(0.5);
  KeepShot("reward-in-the-list");
  Player::Click("BuildAchievementPanel/RewardBtn");
  ASSERT_TRUE(WaitUntil([] { return UIWindows::IsVisible(WindowID::BuildEmailShow); }));
  RunFrames(3);
  EXPECT_TRUE(Player::Sees("Running water"));
  EXPECT_FALSE(UIWindows::IsVisible(WindowID::BuildEmail)) << "the mail takes the place of the list of mails";
  EXPECT_FALSE(Shows("ShowAchievement/Ready"));
  EXPECT_EQ(model::Achievements().currAchieveID, 1001);
  Player::Click("BuildEmailShowView/Back");
  EXPECT_TRUE(WaitUntil([] { return UIWindows::IsVisible(WindowID::AchievementPanel); }));
  EXPECT_FALSE(UIWindows::IsVisible(WindowID::BuildEmail));
  EXPECT_TRUE(InStep());
}

TEST_F(AccountStory, TheGoalsComeBackAfterEachRewardUntilThePlayerLeavesThem) {
  constexpr int kGoals[] = {1011, 1012, 1013};
  NameTheMotel("The Last Resort");
  Player::Click("AchievementsPanel/CloseBtn");
  for (const int goal : kGoals) Reach(goal);
  RunSeconds(8, 0.1);  // the news of it are over
  Player::Click("ShowAchievement");
  for (const int goal : kGoals) {
    ASSERT_TRUE(WaitUntil([] { return UIWindows::IsVisible(WindowID::AchievementPanel); })) << goal;
    Player::Click("BuildAchievementPanel/RewardBtn");
    ASSERT_TRUE(WaitUntil([] { return UIWindows::IsVisible(WindowID::BuildEmailShow); })) << goal;
    EXPECT_FALSE(UIWindows::IsVisible(WindowID::AchievementPanel)) << "it covers the mail";
    Player::Click("GetItem");
    ASSERT_TRUE(WaitUntil([] { return !UIWindows::IsVisible(WindowID::BuildEmailShow); })) << goal;
  }
  ASSERT_TRUE(WaitUntil([] { return UIWindows::IsVisible(WindowID::AchievementPanel); }));
  Player::Press(Key::Escape);
  RunSeconds(1);
  EXPECT_FALSE(UIWindows::IsVisible(WindowID::AchievementPanel));
  EXPECT_TRUE(InStep());
}

TEST_F(AccountStory, AGoalThatTakesDaysLeavesTheNextOneInSight) {
  constexpr int kFirstNight = 1008;
  NameTheMotel("The Last Resort");
  Player::Click("AchievementsPanel/CloseBtn");
  EXPECT_FALSE(Player::Sees("Meanwhile"));
  for (const auto& goal : GoalsInOrder()) {
    if (goal->achieveID == kFirstNight) break;
    model::Achievements().UpdateAchievementInfo({goal->achieveID, goal->achieveCount, 1, 1});
  }
  MsgCenter::SendMsgEasy(BuildAchievement::UpdateAchievementPanel);
  EXPECT_TRUE(Player::Sees("Meanwhile: Build the weapon works."));
  RunSeconds(4, 0.1);
  KeepShot("beside-the-night");
  Player::Click("Meanwhile_n");
  EXPECT_EQ(GoalInHand()->content, "Build the weapon works.");
  EXPECT_FALSE(UIWindows::IsVisible(WindowID::NewAchievementPanel)) << "it is about the current goal";
}

TEST_F(AccountStory, NothingLeadsToAJobThatIsBeingDone) {
  constexpr int kClearAHeap = 1001;
  NameTheMotel("The Last Resort");
  model::Achievements().UpdateAchievementInfo({kClearAHeap, 1, 1, 1});
  MsgCenter::SendMsgEasy(BuildAchievement::UpdateAchievementPanel);
  ASSERT_TRUE(Player::Sees("Waste not"));
  Player::Click("AchievementsPanel/TipsBtn");
  const auto crusher = model::Buildings().GetBuildingsWithType(BuildType::CrushMachine).at(0);
  const auto job = std::make_shared<BuildingProcessNet>(
      BuildingProcessNet{.buildingGUID = crusher->buildingGUID, .buildLeftTime = 100, .processID = 1});
  for (const int status : {0, BuildingProcessNet::kRunning, BuildingProcessNet::kPaused}) {
    job->status = status;
    if (status != 0) crusher->progressDict.Set(job->processID, job);
    RunSeconds(2, 0.1);
    EXPECT_EQ(IsLed(), status != BuildingProcessNet::kRunning) << status;
  }
}

}  // namespace
}  // namespace game
