// The game is closed or killed during an outing. What the hero carries must still reach the player, and only once.
#include <gmock/gmock.h>

#include <functional>

#include "game/base/heroes/WayHome.h"
#include "game/battle/entities/PlayerEntity.h"
#include "game/battle/rules/HpService.h"
#include "game/data/player/PlayerInfo.h"
#include "game/data/social/MessageCenterInfo.h"
#include "game/net/NetBehaviour.h"
#include "game/outings/island/PVEScene.h"
#include "services/outings/Outings.h"
#include "tests/game/outings/OutingStory.h"
#include "tests/support/Killed.h"

namespace game {
namespace {

class ClosedGameStory : public OutingStory {
 protected:
  static int Rubbish() { return Stock::Count(kRubbish, 1001); }
  static void Fall() {
    Hero().BeHurt(World::Current().FindByType<offline::NPCOfflineView>(), 10000, offline::HurtSendType::Hurt, false);
    ASSERT_TRUE(Hero().IsDead());
  }

  PVEScene& ReachTheIsland() {
    SetOut("The island");
    ArriveAt(GameSceneID::PVE_Fuel_Beh);
    SkipSearchTime();
    auto& island = *GameScene::Scene<PVEScene>();
    EXPECT_TRUE(RunUntil([&] { return island.sceneReady && island.player; }, 20));
    island.player->role().currItemBag[kRubbish].Set(1001, {kRubbish, 1001, kFound});
    return island;
  }

  void DriveToTheSecondStop() {
    SetOut("A drive");
    AwaitMap();
    DriveOn();
    PickUp();
    Hero().m_Agent->Warp(World::Current().FindByName("Exit")->Position());
    AwaitMap();
    DriveOn();
  }

  void Kill() {
    KillTheGame(home, [this] { Quit(); });
  }

  void ReturnAs(const std::string& name = "Tester") {
    Launch();
    SignIn(name);
  }

  // The other machine has none of the results that this one has kept on disk.
  void SignInElsewhere() {
    const Files::Path kept = home / "outings", aside = home / "aside";
    rename(kept, aside);
    ReturnAs();
    RunSeconds(1, 0.1);
    Quit();
    std::filesystem::remove_all(kept);
    rename(aside, kept);
  }
};

TEST_F(ClosedGameStory, TheBagSurvivesAKillAndIsListedAtHome) {
  const int owned = Rubbish();
  EnterStop("The picnic place", GameSceneID::OffLine_PVE);
  PickUp();
  RunSeconds(1, 0.1);
  Kill();
  ReturnAs();
  ASSERT_TRUE(WaitUntil([] { return IsToldOfGains(); }));
  RunSeconds(2, 0.1);
  KeepShot("Story_bagIsSafe");
  EXPECT_TRUE(Player::Sees("the bag is safe") && Player::Sees(fmt::format("X{}", kFound)));
  EXPECT_FALSE(MsgBoxTipView::IsUp());
  ComeHome();
  EXPECT_EQ(Rubbish(), owned + kFound);

  OnServer([](services::Player& player) {
    const int place = int(GameSceneID::OffLine_PVE);
    const std::string guid = services::SendOut(player, player.account.heroes[1], place, 600).guid;
    services::BringHome(player, guid, {std::vector<ItemInfo>{{kRubbish, 1001, 1}}, 60});
  });
  ASSERT_TRUE(WaitUntil([] { return IsToldOfGains(); }));
  RunSeconds(1);
  EXPECT_FALSE(Player::Sees("the bag is safe")) << "that was another outing";
}

TEST_F(ClosedGameStory, WhatTheFullBootCannotTakeIsNotCalledSafe) {
  const int owned = Rubbish();
  SetOut("A drive");
  AwaitMap();
  DriveOn();
  PickUp();
  RunSeconds(1, 0.1);
  servers->WithPlayer(model::Player().userID, [](services::Player& player) {
    constexpr int kLuggage = 1004;  // 27.9 of its 30 kg
    for (const services::Hero& hero : player.account.heroes)
      if (services::Outing* drive = services::OutingOf(player, hero.heroGUID))
        drive->trunk = {{int(kRubbish), kLuggage, 31}};
  });
  Kill();
  ReturnAs();
  Await("what has come home", [] { return IsToldOfGains(); });
  ReadOfGains();
  Await("what has not", [] { return Player::Sees("The boot had no room for this"); });
  ComeHome();
  EXPECT_EQ(Rubbish(), owned + kFound - 1);
}

TEST_F(ClosedGameStory, TheIslandsBagSurvivesAKillAndALongAbsence) {
  const int owned = Rubbish();
  ReachTheIsland();
  RunSeconds(1, 0.1);
  Kill();
  servers->SkipTime(600);
  ReturnAs();
  ComeHome();
  EXPECT_EQ(Rubbish(), owned + kFound);
}

TEST_F(ClosedGameStory, ASignInElsewhereLeavesTheBagOnTheFirstMachine) {
  int owned = Rubbish();
  const struct {
    const char* place;
    std::function<void()> goOut;
    int found;
  } outings[] = {{"island", [&] { ReachTheIsland(); }, kFound},
                 {"stop", [&] { EnterStop("The picnic place", GameSceneID::OffLine_PVE), PickUp(); }, kFound},
                 {"drive", [&] { DriveToTheSecondStop(), PickUp(); }, 2 * kFound}};  // half of it is in the boot
  for (const auto& outing : outings) {
    SCOPED_TRACE(outing.place);
    outing.goOut();
    RunSeconds(1, 0.1);
    Kill();
    for (int visit = 0; visit < 2; ++visit) SignInElsewhere();
    ReturnAs();
    ASSERT_TRUE(WaitUntil([] { return IsToldOfGains(); }));
    EXPECT_TRUE(WaitUntil([] { return Player::Sees("the bag is safe"); }));
    ComeHome();
    EXPECT_EQ(Rubbish(), owned += outing.found);
    Quit();
    ReturnAs();
    ComeHome();
    EXPECT_EQ(Rubbish(), owned) << "once";
  }
}

TEST_F(ClosedGameStory, TheIslandGivesTheSameAfterLeavingAndAfterClosingTheGame) {
  using enum ItemType;
  for (const bool closed : {false, true}) {
    PVEScene& island = ReachTheIsland();
    ItemBag& bag = island.player->role().currItemBag;
    for (const ItemType kind : {Food, Water, Fuel, PB, Score, Gas, Meterial}) bag[kind].Set(1001, {kind, 1001, 1});
    const Goods due = Sum(Owned(), Worth(bag));
    if (closed) {
      Quit();
      ReturnAs();
    } else {
      island.DirectBackScene();
    }
    ComeHome();
    EXPECT_EQ(Owned(), due) << closed;
  }
}

TEST_F(ClosedGameStory, ClosingTheGameDoesNotSaveTheBagOfAFallenHero) {
  const int owned = Rubbish();
  EnterStop("The picnic place", GameSceneID::OffLine_PVE);
  PickUp();
  RunSeconds(1, 0.1);
  Fall();
  Kill();
  ReturnAs();
  ComeHome();
  EXPECT_EQ(Rubbish(), owned);
  EXPECT_THAT(model::Messages().AllMessage().Values().back(), testing::HasSubstr("but the bag is not"));

  PVEScene& island = ReachTheIsland();
  RunSeconds(1, 0.1);
  {
    BattleWorld::Scope scope(island.world());
    Service<HpService>().AddPlayerCurrHp(*island.player, -island.player->MaxHp());
    Service<HpService>().PerishIfSpent(*island.player);
  }
  ASSERT_TRUE(RunUntil([&] { return island.player->isDead(); }, 2));
  Kill();
  ReturnAs();
  ComeHome();
  EXPECT_EQ(Rubbish(), owned);
}

TEST_F(ClosedGameStory, WhatWasOnItsWayBetweenBagAndBootCountsOnce) {
  const int owned = Rubbish();
  DriveToTheSecondStop();
  PickUp();
  servers->Faults().DropAfter("logic.dungeonHandler.putItem");
  DungeonPutItemRequest put;
  put.dungeonGUID = model::Dungeon().dungeonGUID;
  put.items = {{int(kRubbish), 1001, 1}};
  put.Requset();
  ASSERT_TRUE(WaitUntil([] { return NetBehaviour::Instance()->retry > 0; }));
  Kill();
  ReturnAs();
  EXPECT_TRUE(WaitUntil([] { return IsToldOfGains() && Player::Sees(fmt::format("X{}", 2 * kFound)); }));
  ComeHome();
  EXPECT_EQ(Rubbish(), owned + 2 * kFound);
}

// Each start is cut off at another step. Between them another player plays on the same machine, and goes out, too.
TEST_F(ClosedGameStory, TheBagIsBookedOnceThroughSeveralRestartsAndAnotherPlayer) {
  const int owned = Rubbish();
  DriveToTheSecondStop();
  PickUp();
  Quit();

  ReturnAs("Bea");
  const int hers = Rubbish();
  EnterStop("The picnic place", GameSceneID::OffLine_PVE);
  PickUp();
  Quit();

  for (const char* route : {"logic.dungeonHandler.finishFight", "logic.dungeonHandler.finish"}) {
    servers->Faults().DropAfter(route);
    ReturnAs();
    RunSeconds(1, 0.1);
    Quit();
  }
  for (int start = 0; start < 2; ++start) {
    ReturnAs();
    ComeHome();
    EXPECT_EQ(Rubbish(), owned + 2 * kFound);
    Quit();
  }
  ReturnAs("Bea");
  ComeHome();
  EXPECT_EQ(Rubbish(), hers + kFound);
}

TEST_F(ClosedGameStory, AfterAReturnAtDuskTheBagIsHomeBeforeTheNight) {
  const int owned = Rubbish();
  EnterStop("The picnic place", GameSceneID::OffLine_PVE);
  PickUp();
  servers->SkipTime(model::Player().endTime);
  Quit();
  ReturnAs();
  Await("word of the night", [] { return UIWindows::IsVisible(WindowID::NightBeginePanel); });
  ComeHome();
  EXPECT_EQ(Rubbish(), owned + kFound);
}

TEST_F(ClosedGameStory, ALineThatBreaksOnTheWayToAMatchDoesNotKeepTheHeroOut) {
  constexpr int kLongerThanTheLobbyWaits = 130;
  servers->Faults().DelayLines(std::chrono::milliseconds(40));
  SetOut("The lighthouse");
  Await("the server to let the hero out", [this] { return !AllHeroesAreHome(); });
  DropLines();
  RunSeconds(3, 0.1);
  servers->Faults().DelayLines({});
  AwaitQuietLine();
  ASSERT_TRUE(InStep());
  ASSERT_FALSE(heroes::IsFree(1001));

  servers->SkipTime(kLongerThanTheLobbyWaits);
  EXPECT_TRUE(WaitUntil([] { return heroes::IsFree(1001); }));
  EXPECT_TRUE(InStep());
}

// A stop needs no server, and a message box would leave the hero to the enemies.
TEST_F(ClosedGameStory, WithoutALineTheStopIsPlayedToItsEndAndTheBagIsHomeAfterTheNextSignIn) {
  const int owned = Rubbish();
  EnterStop("The picnic place", GameSceneID::OffLine_PVE);
  servers->Faults().DropAt("connector.handshake", 1000);
  DropLines();
  for (int second = 0; second < 90; ++second) {
    RunSeconds(1, 0.1);
    ASSERT_FALSE(MsgBoxTipView::IsUp()) << second;
  }
  KeepShot("Story_stopWithoutALine");
  EXPECT_TRUE(Player::Sees("Trying again"));
  PickUp();
  Hero().m_Agent->Warp(World::Current().FindByName("Exit")->Position());
  Await("the stop's end", [] { return OffLineScene::Current()->IsClosed(); });
  SignInOnceAskedTo();
  Await("word of the bag", [] { return Player::Sees("the bag is safe"); });
  ReadOfGains();
  for (int second = 0; second < 20; ++second) {
    RunSeconds(1, 0.1);
    ASSERT_FALSE(Player::Sees("the bag is safe")) << "it is told once";
  }
  ComeHome();
  EXPECT_EQ(Rubbish(), owned + kFound);
  TakeErrors();  // of the lost line
}

TEST_F(ClosedGameStory, WithoutALineADriveEndsAtTheNextSignInAndIsToldOfOnce) {
  const int owned = Rubbish();
  DriveToTheSecondStop();
  servers->Faults().DropAt("connector.handshake", 1000);
  DropLines();
  PickUp();
  RunSeconds(60, 0.1);
  Hero().m_Agent->Warp(World::Current().FindByName("Exit")->Position());
  SignInOnceAskedTo();
  Await("word of the bag", [] { return Player::Sees("the bag is safe"); });
  ReadOfGains();
  for (int second = 0; second < 20; ++second) {
    RunSeconds(1, 0.1);
    ASSERT_FALSE(Player::Sees("the bag is safe")) << "it is told once";
  }
  ComeHome();
  EXPECT_EQ(Rubbish(), owned + 2 * kFound);
  TakeErrors();  // of the lost line
}

struct Leaving {
  const char *mission, *route;
};
constexpr Leaving kWaysOut[] = {{"The picnic place", "logic.dungeonHandler.singleStart"},
                                {"A drive", "logic.dungeonHandler.start"},
                                {"The island", "logic.islandHandler.start"},
                                {"The lighthouse", "logic.pvpHandler.start"}};

// The server thinks that the hero is out, but no client has ever shown the place.
TEST_F(ClosedGameStory, AGameKilledDuringADepartureCostsNothingAndLeavesTheHeroFree) {
  for (const auto& [mission, route] : kWaysOut) {
    SCOPED_TRACE(mission);
    const Goods owned = Owned();
    servers->Faults().DropAfter(route);
    SetOut(mission);
    Await("the line to break", [] { return !NetBehaviour::Instance()->Unanswered().empty(); });
    Kill();
    ReturnAs();
    ComeHome();
    EXPECT_EQ(Owned(), owned);
  }
}

TEST_F(ClosedGameStory, TheIslandsExitSavesFuelAlsoIfTheServerHearsOfItAtTheNextSignIn) {
  enum { WithABag, EmptyHanded, SignsInElsewhereFirst };
  for (const auto how : {WithABag, EmptyHanded, SignsInElsewhereFirst}) {
    SCOPED_TRACE(how);
    PVEScene& island = ReachTheIsland();
    if (how == EmptyHanded) island.player->role().currItemBag.Clear();
    const int fuel = Stock::Count(IdentityValueType::Energy);
    RunSeconds(6, 0.1);
    AwaitQuietLine();
    servers->Faults().DropAt("connector.handshake", 1000);
    DropLines();
    ASSERT_TRUE(RunUntil([] { return Player::Sees("Trying again"); }, 10));
    ASSERT_TRUE(IslandPlayer::LeaveByTheExit());
    EXPECT_TRUE(Player::Sees("On the way back")) << "or the player would wonder why nothing moves";
    KeepShot("Story_exitWithoutALine");
    if (how == SignsInElsewhereFirst) {
      servers->Faults().Clear();
      Quit();
      SignInElsewhere();
      ReturnAs();
    } else {
      SignInOnceAskedTo();
    }
    ComeHome();
    EXPECT_EQ(Stock::Count(IdentityValueType::Energy), fuel + 5);
    TakeErrors();  // of the lost line
  }
}

TEST_F(ClosedGameStory, AfterALostReportTheHeroComesHomeAsSoonAsTheLineIsBack) {
  const struct {
    const char* route;
    std::function<void()> goOut, leave;
  } outings[] = {
      {"logic.islandHandler.finish", [&] { ReachTheIsland(); }, [] { IslandPlayer::Run().DirectBackScene(); }},
      {"logic.dungeonHandler.singleFinish", [&] { EnterStop("The picnic place", GameSceneID::OffLine_PVE); },
       [] { Hero().m_Agent->Warp(World::Current().FindByName("Exit")->Position()); }}};
  for (const auto& outing : outings) {
    SCOPED_TRACE(outing.route);
    outing.goOut();
    servers->Faults().DropAfter(outing.route);
    outing.leave();
    Await("the line to break", [] { return NetBehaviour::Instance()->retry > 0; });
    AwaitQuietLine();
    EXPECT_TRUE(WaitUntil([] { return !IsOnTheRoad(); }, 2));
    ComeHome();
  }
}

TEST_F(ClosedGameStory, AServerErrorAtTheReportDoesNotLoseTheBag) {
  const int owned = Rubbish();
  EnterStop("The picnic place", GameSceneID::OffLine_PVE);
  PickUp();
  Quit();
  for (const char* route : {"singleFinish", "finish"})
    servers->Faults().AnswerWith(std::string("logic.dungeonHandler.") + route, 500);
  ReturnAs();
  ComeHome();
  EXPECT_EQ(Rubbish(), owned + kFound);
}

}  // namespace
}  // namespace game
