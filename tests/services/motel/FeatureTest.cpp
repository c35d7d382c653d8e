// What the services offer to every feature: states, timers, happenings, other players, channels and other threads.
#include "services/motel/Feature.h"

#include <future>

#include "services/lines/Office.h"
#include "services/motel/DayClock.h"
#include "services/motel/Limits.h"
#include "tests/services/ServicesTest.h"

namespace services {
namespace {

using testing::Contains;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::Not;

struct Diary {
  std::vector<std::string> lines{};
  FIELDS(Diary, lines)
};

struct GiftRequest {
  std::string userID{};
  int water = 0;
  FIELDS(GiftRequest, userID, water)
};

void Ring(Player& player, const Timer& timer);
constexpr TimerKind kBell{.name = "Bell", .ends = Ring};

void Ring(Player& player, const Timer& timer) {
  const auto name = timer.Carried<std::string>();
  player.State<Diary>().lines.push_back(name);
  if (name == "cracked") throw std::runtime_error("it has no clapper");
  if (name == "first") StartTimer(player, kBell, 15).Carry(std::string("echo"));
}

// Gift gives before it pays, so that a refusal has something to undo.
Answer Gift(Player& player, const GiftRequest& request) {
  Player* other = player.Other(request.userID);
  if (!other) return Code::BadRequest;
  other->Give(Water(request.water));
  other->Push("OnGift", {});
  return player.Pay(Water(request.water));
}

Answer Shout(Player& player) {
  player.Join("yard");
  player.Broadcast("yard", "onShout", {{"by", player.account.name}});
  return Code::Ok;
}

FEATURE(Trials) {
  feature.Keeps<Diary>();
  feature.Runs(kBell);
  feature.Serves("logic.trialHandler.gift", Gift);
  feature.Serves("chat.trialHandler.shout", Shout);
  feature.Hears("Laid", [](Player& player, const Happening& laid) {
    player.Give({ItemType::Seed, 1001, laid.amount});
  });
  feature.AddsTo("logic.henHandler.feed", [](Player&, json::object& answer) { answer["clucks"] = 2; });
}

class FeatureTest : public ServicesTest {
 protected:
  void StartBell(const std::string& name, int seconds) {
    Edit([&](Player& player) { StartTimer(player, kBell, seconds).Carry(name); });
  }

  std::vector<TestClient::Push> Burst() {
    client.emplace(servers->GamePort());
    client->Enter(ada);
    return client->TakePushes();
  }
};

TEST_F(FeatureTest, OneFileBringsStateRouteTimerAndPush) {
  EXPECT_EQ(IntAt(PushNamed(Burst(), "OnUpdateCoop"), "/coop/hens"), 3);
  EXPECT_EQ(IntAt(Ask("logic.henHandler.feed", {{"food", 2}}), "/clucks"), 2);
  EXPECT_EQ(CodeOf(Ask("logic.henHandler.feed", {{"food", 2}})), Code(28999));

  Restart();
  Enter();
  servers->SkipTime(90);
  const auto pushes = client->TakePushes();
  EXPECT_EQ(IntAt(PushNamed(pushes, "OnUpdateCoop"), "/coop/eggs"), 2);
  EXPECT_EQ(IntAt(PushNamed(pushes, "OnUpdateItems"), "/delta/0/count"), 2) << "the listener's gift tells itself";

  Edit([](Player& player) { BeginDay(player, 2); });
  EXPECT_EQ(IntAt(PushNamed(Burst(), "OnUpdateCoop"), "/coop/hens"), 4);
}

TEST_F(FeatureTest, AnOlderAccountGetsANewFeaturesFirstState) {
  servers->WithAccount(ada.userID, [](Account& account) { account.states.Drop("Coop"); });
  Restart();
  EXPECT_EQ(IntAt(PushNamed(Burst(), "OnUpdateCoop"), "/coop/hens"), 3);
  EXPECT_THAT(TakeComplaints(), IsEmpty());
}

TEST_F(FeatureTest, TimersEndInTheOrderTheyAreDueAndABrokenOneLeavesNoTrace) {
  StartBell("last", 30);
  StartBell("cracked", 22);
  StartBell("second", 20);
  StartBell("first", 10);
  StartBell("paused", 1);
  Edit([](Player& player) { player.account.timers.back().paused = true; });
  servers->SkipTime(1000);
  Enter();
  EXPECT_THAT(Stored().states.Of<Diary>().lines, ElementsAre("first", "second", "echo", "last"));
  EXPECT_THAT(TakeComplaints(), ElementsAre(testing::HasSubstr("no clapper")));
}

TEST_F(FeatureTest, ALimitIsInTheBurstUntilItEnds) {
  Limit limit;
  Edit([&](Player& player) { limit = StartLimit(player, LimitType::SALVATION, 60, {.limitCount = 2}); });
  servers->SkipTime(45);
  const json::object limits = PushNamed(Burst(), "OnUpdateTimeLimit");
  EXPECT_EQ(IntAt(limits, "/limits/0/leftTime"), 15);
  EXPECT_EQ(IntAt(limits, "/limits/0/limitCount"), 2);
  servers->SkipTime(15);
  EXPECT_EQ(PushNamed(client->TakePushes(), "OnTimeLimitEnd").at("eventGUID"), limit.eventGUID.c_str());
  Edit([](Player& player) { EXPECT_THAT(LimitsOf(player, LimitType::SALVATION), IsEmpty()); });
}

TEST_F(FeatureTest, TwoAccountsChangeTogetherOrNotAtAll) {
  const Login eve = servers->SignIn("Eve");
  TestClient evesLine(servers->GamePort());
  const int water = IntAt(evesLine.Enter(eve), "/resource/water");
  Enter();
  EXPECT_EQ(CodeOf(Ask("logic.trialHandler.gift", {{"userID", eve.userID}, {"water", water + 1}})),
            Code::NotEnoughWater);
  EXPECT_THAT(NamesOf(evesLine.TakePushes()), Not(Contains("OnGift")));

  EXPECT_EQ(CodeOf(Ask("logic.trialHandler.gift", {{"userID", eve.userID}, {"water", 5}})), Code::Ok);
  EXPECT_EQ(IntAt(PushNamed(evesLine.TakePushes(), "OnUpdateUser"), "/resource/water"), water + 5);
  EXPECT_EQ(IntAt(PushNamed(client->TakePushes(), "OnUpdateUser"), "/resource/water"), water - 5);
}

TEST_F(FeatureTest, AChannelReachesItsMembersOnTheLineTheyJoinedBy) {
  Enter();
  const int port = IntAt(TestClient(servers->ChatGatePort()).Greet({}), "/connector/port");
  TestClient adasChat(port), evesChat(port), bobsChat(port);
  adasChat.LogIn(ada);
  evesChat.LogIn(servers->SignIn("Eve"));
  bobsChat.LogIn(servers->SignIn("Bob"));
  EXPECT_EQ(CodeOf(Ask("chat.trialHandler.shout")), Code::UnknownRoute);
  EXPECT_EQ(CodeOf(adasChat.Ask("logic.henHandler.feed", {{"food", 1}})), Code::UnknownRoute);

  adasChat.Ask("chat.trialHandler.shout");
  evesChat.Ask("chat.trialHandler.shout");
  EXPECT_EQ(adasChat.TakePushes().size(), 2u);
  EXPECT_EQ(evesChat.TakePushes().size(), 1u);
  EXPECT_THAT(bobsChat.TakePushes(), IsEmpty());
  EXPECT_THAT(client->TakePushes(), IsEmpty());
}

TEST_F(FeatureTest, AnotherThreadFindsATokensOwnerAndBooksAResult) {
  std::promise<std::string> owner;
  servers->Office().FindTokenOwner(ada.token, [&](std::string userID) { owner.set_value(userID); });
  EXPECT_EQ(owner.get_future().get(), ada.userID);

  std::promise<Code> booked;
  const auto book = [](Player& player) { return player.Pay(Petrol(3)); };
  const float petrol = Stored().resource.gas;
  servers->Office().Run(ada.userID, book, [&](Answer answer) { booked.set_value(answer.code); });
  EXPECT_EQ(booked.get_future().get(), Code::Ok);
  Restart();
  EXPECT_EQ(Stored().resource.gas, petrol - 3);
}

TEST_F(FeatureTest, PbMayBeOverdrawnUnderEitherOfItsNames) {
  for (const ItemInfo kind : {ItemInfo{ItemType::PB, 1001}, ItemInfo{ItemType::Resource, 1005}}) {
    Edit([&](Player& player) {
      player.account.resource.pb = 0;
      EXPECT_EQ(player.Pay({kind.itemType, kind.itemID, design.Value(Config::PBOverdraftNum)}), Code::Ok);
      EXPECT_EQ(player.Pay({kind.itemType, kind.itemID, 1}), Code::NotEnoughPb);
    });
  }
}

}  // namespace
}  // namespace services
