// Going out and coming home, by clicks: whatever ends an outing, the motel has its haul once, and its hero back.
#include "game/data/Model.h"
#include "game/data/depot/Stock.h"
#include "game/data/expeditions/DungeonInfo.h"
#include "game/data/expeditions/RelayInfo.h"
#include "game/data/heroes/HerosInfo.h"
#include "game/expeditions/island/PVEScene.h"
#include "game/battle/entities/PlayerEntity.h"
#include "game/battle/goods/Fixtures.h"
#include "game/framework/ui/UIWindows.h"
#include "game/framework/ui/dialogs/MsgBoxTipView.h"
#include "game/net/NetBehaviour.h"
#include "game/offline/Offline.h"
#include "services/Faults.h"
#include "tests/support/Battles.h"
#include "tests/support/MotelTest.h"
#include "tests/support/engine/Player.h"
#include "tests/support/engine/Shots.h"

namespace game {
namespace {

using offline::OffLineScene;
using ui::Player;

constexpr ItemType kRubbish = ItemType::Material_Rubbish;

class ExpeditionStory : public MotelTest {
 protected:
  static int Owned() { return Stock::Count(kRubbish, 1001); }
  static offline::PlayerOffLineView& Hero() { return *OffLineScene::Current()->playerView; }

  void SetOut(const std::string& mission) {
    KeepShot("Story_before");
    Player::Click("OuterTaskBtn");
    RunSeconds(0.5);
    Player::Click("'" + mission + "'");
    RunSeconds(0.5);
    KeepShot("Story_board");
    Player::Click("GoBtn");
  }

  void EnterStop(const std::string& mission, GameSceneID scene) {
    SetOut(mission);
    RunSeconds(11, 0.1);
    WaitForScene(scene);
    ASSERT_TRUE(RunUntil([] { return !Player::Sees("Loading"); }, 2));
  }

  // What he finds counts as found, as long as the place has such things.
  static void Find(int count) { ASSERT_TRUE(ItemUtil::SetItem(&Hero(), kRubbish, 1001, count, false)); }

  static void ChooseAPin() {
    for (int sign = 0; sign < 4 && !Player::Sees("Drive on"); ++sign) {
      const std::string name = fmt::format("TextBG_{}", sign);
      if (IsShownByScale(*Player::Find(name))) Player::ClickAt(Player::MiddleOf(name));
    }
  }

  // Of a lost line, or of what the boot could not take.
  void ReadNotice() {
    if (!MsgBoxTipView::IsUp()) return;
    Player::Press(Key::Return);
    RunSeconds(0.5);
  }

  void LeaveByTheExit() { Hero().m_Agent->Warp(World::Current().FindByName("Exit")->Position()); }

  void ComeHome() {
    WaitForScene(GameSceneID::Main_Motel);
    RunSeconds(1, 0.1);
    ReadNotice();
    for (const auto& [id, hero] : model::Heroes().allHeroNet) {
      EXPECT_NE(hero->currNpcState, NpcAiState::GoPVE) << id;
      EXPECT_NE(hero->currNpcState, NpcAiState::GoPVP) << id;
    }
    EXPECT_FALSE(model::Dungeon().IsInPVE());
    EXPECT_TRUE(InStep());
  }
};

TEST_F(ExpeditionStory, AStopIsSearchedAndWhatHeCarriesOutIsOurs) {
  const int owned = Owned();
  EnterStop("The picnic place", GameSceneID::OffLine_PVE);
  Find(3);
  LeaveByTheExit();
  ComeHome();
  EXPECT_EQ(Owned(), owned + 3);

  EnterStop("The picnic place", GameSceneID::OffLine_PVE);
  Find(2);
  Player::Press(Key::Escape);
  RunSeconds(0.5);
  OffLineScene::Current()->CloseScene(OffLineScene::kGivenUp);
  ComeHome();
  EXPECT_EQ(Owned(), owned + 3) << "who gives up leaves his bag there";
}

TEST_F(ExpeditionStory, AStopSurvivesALostLineAndARestartAndTheHaulCountsOnce) {
  const int owned = Owned();
  EnterStop("The picnic place", GameSceneID::OffLine_PVE);
  Find(3);
  servers->Faults().DropAfter("logic.dungeonHandler.singleFinish");
  LeaveByTheExit();
  RunSeconds(12, 0.1);
  ComeHome();
  EXPECT_EQ(Owned(), owned + 3);

  EnterStop("The picnic place", GameSceneID::OffLine_PVE);
  Find(2);
  Quit();
  Launch();
  SignIn();
  ComeHome();
  EXPECT_EQ(Owned(), owned + 3);
  EnterStop("Last petrol", GameSceneID::OffLine_PVE021);
}

TEST_F(ExpeditionStory, TheIslandIsCrossedAndItsHaulComesHome) {
  const int owned = Owned(), fuel = Stock::Count(IdentityValueType::Energy);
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
  EXPECT_EQ(Owned(), owned + 2);
}

TEST_F(ExpeditionStory, ADriveThatEndsBadlyBringsTheHeroAndTheBootHome) {
  const auto driveToAStop = [this] {
    SetOut("A drive");
    RunSeconds(11, 0.1);
    WaitForScene(GameSceneID::MainBuild_OffLineMap);
    RunSeconds(2, 0.05);
    ChooseAPin();
    Player::Click("ToNext");
    ASSERT_TRUE(RunUntil([] { return OffLineScene::Current() && OffLineScene::Current()->playerView; }, 60));
    ASSERT_TRUE(RunUntil([] { return !Player::Sees("Loading"); }, 2));
    Find(1);
  };
  driveToAStop();
  OffLineScene::Current()->CloseScene(OffLineScene::kDied);
  ComeHome();

  driveToAStop();
  Quit();
  Launch();
  SignIn();
  ComeHome();
  driveToAStop();
}

TEST_F(ExpeditionStory, FiveStopsByCarFillTheBootAndTheCarDrivesHome) {
  const int owned = Owned();
  SetOut("A drive");
  RunSeconds(11, 0.1);
  for (int stop = 1; stop <= 5; ++stop) {
    WaitForScene(GameSceneID::MainBuild_OffLineMap);
    RunSeconds(2, 0.05);
    ReadNotice();
    KeepShot(fmt::format("Story_map{}", stop));
    ChooseAPin();
    KeepShot(fmt::format("Story_choice{}", stop));
    Player::Click("ToNext");
    ASSERT_TRUE(RunUntil([] { return OffLineScene::Current() && OffLineScene::Current()->playerView; }, 60)) << stop;
    ASSERT_TRUE(RunUntil([] { return !Player::Sees("Loading"); }, 2)) << stop;
    KeepShot(fmt::format("Story_stop{}", stop));
    Find(1);
    if (stop == 2) {
      OffLineScene::Current()->playerView->Wishes().inDepot = true;
      UIWindows::OpenWindow(WindowID::PVECarTrunkPanel);
      RunSeconds(0.5);
      KeepShot("Story_boot");
      Player::Click("DepositAllItemBtn");
      RunSeconds(1);
      KeepShot("Story_bootFull");
      Player::Click("PVECarTrunkPanel/CloseBtn");
    }
    if (stop == 3) {
      servers->Faults().DropAfter("logic.dungeonHandler.putItem");
      OffLineScene::Current()->playerView->Wishes().inDepot = true;
      UIWindows::OpenWindow(WindowID::PVECarTrunkPanel);
      RunSeconds(0.5);
      Player::Click("DepositAllItemBtn");
    }
    LeaveByTheExit();
  }
  WaitForScene(GameSceneID::MainBuild_OffLineMap);
  RunSeconds(0.5);
  KeepShot("Story_mapEnd");
  Player::Click("ReturnBaseBtn");
  Player::Click("LeftOKBtn");
  ComeHome();
  EXPECT_EQ(Owned(), owned + 5);
}

}  // namespace
}  // namespace game
