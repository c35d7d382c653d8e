// Going out and coming home, by clicks: whatever ends an outing, the motel has its haul once, and its hero back.
#include "tests/game/expeditions/ExpeditionStory.h"
#include "game/base/heroes/NpcMgr.h"
#include "game/battle/entities/PlayerEntity.h"
#include "game/battle/goods/Fixtures.h"
#include "game/data/buildings/BuildingsInfo.h"
#include "game/expeditions/island/PVEScene.h"
#include "tests/support/Battles.h"

namespace game {
namespace {

TEST_F(ExpeditionStory, AStopIsSearchedAndWhatHeCarriesOutIsOurs) {
  EnterStop("The picnic place", GameSceneID::OffLine_PVE);
  FindSomething();
  KeepShot("Story_stopSearched");
  const Goods due = Sum(Owned(), InHisBag());
  LeaveByTheExit();
  ComeHome();
  EXPECT_EQ(Owned(), due);

  EnterStop("The picnic place", GameSceneID::OffLine_PVE);
  FindSomething();
  GiveUp();
  ComeHome();
  EXPECT_EQ(Owned(), due) << "who gives up leaves his bag there";
}

TEST_F(ExpeditionStory, AStopSurvivesALostLineAndARestartAndTheHaulCountsOnce) {
  EnterStop("The picnic place", GameSceneID::OffLine_PVE);
  FindSomething();
  Goods due = Sum(Owned(), InHisBag());
  servers->Faults().DropAfter("logic.dungeonHandler.singleFinish");
  LeaveByTheExit();
  RunSeconds(12, 0.1);
  ComeHome();
  EXPECT_EQ(Owned(), due);

  EnterStop("The picnic place", GameSceneID::OffLine_PVE);
  FindSomething();
  due = Sum(Owned(), InHisBag());
  Quit();
  Launch();
  SignIn();
  ComeHome();
  EXPECT_EQ(Owned(), due);
  EnterStop("Last petrol", GameSceneID::OffLine_PVE021);
}

TEST_F(ExpeditionStory, TheIslandIsCrossedAndItsHaulComesHome) {
  constexpr ItemType kRubbish = ItemType::Material_Rubbish;
  const int owned = Stock::Count(kRubbish, 1001), fuel = Stock::Count(IdentityValueType::Energy);
  SetOut("The island");
  RunSeconds(11, 0.1);
  WaitForScene(GameSceneID::PVE_Fuel_Beh);
  auto& island = *GameScene::Scene<PVEScene>();
  ASSERT_TRUE(RunUntil([&] { return island.sceneReady && island.player; }, 20));
  EXPECT_EQ(Stock::Count(IdentityValueType::Energy), fuel - 10);
  RunSeconds(2, 0.05);
  KeepShot("Story_island");
  island.player->role().currItemBag[kRubbish].Set(1001, {kRubbish, 1001, 2});
  for (size_t place = 0; place + 1 < island.line.size(); ++place) {
    const auto& portal = *island.portals[island.line[place]];
    const FPVec3 beside = portal.portalPosition - FPVec3{2, 0, 0};
    PutPlayer(*island.player, beside);
    island.player->Get<OPPositionComponent>().value = beside;
    Player::Hold(Key::D, true);
    EXPECT_TRUE(RunUntil([&] { return (island.player->position() - beside).ToFloat().Length() > 10; }, 5)) << place;
    Player::Hold(Key::D, false);
    RunSeconds(1, 0.05);
  }
  KeepShot("Story_islandExit");
  island.DirectBackScene();
  ComeHome();
  EXPECT_EQ(Stock::Count(kRubbish, 1001), owned + 2);
}

TEST_F(ExpeditionStory, ADriveThatEndsBadlyBringsTheHeroAndTheBootHome) {
  const auto driveToAStop = [this] {
    SetOut("A drive");
    RunSeconds(11, 0.1);
    AwaitMap();
    DriveOn();
  };
  driveToAStop();
  FindSomething();
  const Goods owned = Owned();
  ASSERT_TRUE(LetHimselfBeKilled());
  ComeHome();
  EXPECT_EQ(Owned(), owned);

  driveToAStop();
  Quit();
  Launch();
  SignIn();
  ComeHome();
  driveToAStop();
}

TEST_F(ExpeditionStory, FiveStopsByCarFillTheBootAndTheCarDrivesHome) {
  SetOut("A drive");
  RunSeconds(11, 0.1);
  Goods due;
  for (int stop = 1; stop <= 5; ++stop) {
    AwaitMap();
    KeepShot(fmt::format("Story_map{}", stop));
    DriveOn();
    KeepShot(fmt::format("Story_stop{}", stop));
    FindSomething();
    due = Sum(due, InHisBag());
    if (stop == 2) {
      ASSERT_NO_FATAL_FAILURE(OpenTheBoot());
      KeepShot("Story_boot");
      Player::Click("DepositAllItemBtn");
      ASSERT_TRUE(WaitUntil([] { return InHisBag().empty(); }));
      KeepShot("Story_bootFull");
      Player::Click("PVECarTrunkPanel/CloseBtn");
    }
    if (stop == 3) {
      servers->Faults().DropAfter("logic.dungeonHandler.putItem");
      ASSERT_NO_FATAL_FAILURE(OpenTheBoot());
      Player::Click("DepositAllItemBtn");
      Player::Click("PVECarTrunkPanel/CloseBtn");
    }
    LeaveByTheExit();
  }
  AwaitMap();
  KeepShot("Story_mapEnd");
  EXPECT_EQ(InTheBoot(), due);
  due = Sum(Owned(), due);
  DriveHome();
  ComeHome();
  EXPECT_EQ(Owned(), due);
}

TEST_F(ExpeditionStory, TheBootIsWidenedAndTheNextDriveHasTheRoom) {
  Motel().npcMgr->DogToSleep();  // or, when she happens by, E would offer her a meal as well
  OnServer([](services::Player& player) { player.Give({ItemType::Material_Chip, 2001, 2}); });
  ASSERT_TRUE(WaitUntil([] { return Stock::Count(ItemType::Material_Chip, 2001) == 2; }));
  OldMan().SetPosition(Doorstep(CellOf(BuildType::Car)));
  OldMan().LookAt(CellOf(BuildType::Car).Owner().Position());
  RunSeconds(0.2);
  Player::Press(Key::E);
  RunSeconds(0.2);
  Player::Click("btn_Work");
  RunSeconds(0.5);
  Player::Click("WeightUpper");
  KeepShot("Story_garage");
  Player::Click("ExcuteBtn");
  const auto car = Building(BuildType::Car);
  ASSERT_TRUE(RunUntil([&] { return !car->inTaskWork; }, 120));
  ASSERT_TRUE(WaitUntil([&] { return !car->progressDict.Empty(); }));
  EXPECT_TRUE(InStep());
  SetOut("A drive");
  RunSeconds(0.5);
  EXPECT_TRUE(MsgBoxTipView::IsUp()) << "the car is in pieces";
  KeepShot("Story_inPieces");
  ReadNotice();
  Player::Click("RedarPanel/CloseBtn");

  servers->SkipTime(41);
  ASSERT_TRUE(WaitUntil([&] { return car->progressDict.Empty(); }));
  ComeHome();
  SetOut("A drive");
  RunSeconds(11, 0.1);
  AwaitMap();
  EXPECT_EQ(model::Dungeon().carMaxWeight, 40000);
}

}  // namespace
}  // namespace game
