// The plot, the pump and the tower, by clicks.
#include "game/data/buildings/BuildingsInfo.h"
#include "game/data/buildings/TowerProduceInfo.h"
#include "game/facilities/farm/VegetationWork.h"
#include "game/framework/ui/kit/Front.h"
#include "game/net/NetBehaviour.h"
#include "game/net/requests/FacilityRequests.h"
#include "services/motel/DayClock.h"
#include "tests/game/production/BusyMotel.h"
#include "tests/support/engine/Shots.h"

namespace game {
namespace {

using ui::Player;

class WorkshopStoryOutdoors : public BusyMotel {
 protected:
  WorkshopStoryOutdoors() {
    OnServer([](services::Player& player) { player.account.day.leftTime = 3600; });  // so no night begins meanwhile
  }

  static int Potatoes() { return Stock::Count(ItemType::OriginalMatOfFood, 1001); }
  static int Fuel() { return Stock::Count(IdentityValueType::Energy); }
  static VegetationWork& Bed() { return *CellOf(BuildType::VegetationPool).Owner().GetBelow<VegetationWork>(); }

  void PutInPotatoes() {
    Visit(BuildType::VegetationPool,
          {"VegetationPoolBtn", "'Seed potatoes'", "SeedPoolPanel/OKBtn", "MsgTipPanel/OKBtn"});
    ASSERT_TRUE(WaitUntil([] { return !UIWindows::IsVisible(WindowID::VegetationPoolEnterPanel); }));
  }
};

TEST_F(WorkshopStoryOutdoors, PotatoesGrowVisiblyAndThePlotIsSownAgain) {
  PutInPotatoes();
  ASSERT_TRUE(WaitUntil([] { return Bed().isPlant; }));
  const float seedling = Bed().Owner().LocalScale().y;
  RunSeconds(70, 0.25);
  KeepShot("Story_crop");
  EXPECT_GT(Bed().Owner().LocalScale().y, 2 * seedling);

  servers->SkipTime(80);
  ASSERT_TRUE(WaitUntil([] { return Potatoes() == 8 + 2; }));
  EXPECT_TRUE(InStep());
  servers->SkipTime(160);
  ASSERT_TRUE(WaitUntil([] { return !Bed().isPlant; }));
  EXPECT_EQ(Potatoes(), 8 + 7) << "three times two and a half";
  EXPECT_TRUE(InStep());
  PutInPotatoes();
}

TEST_F(WorkshopStoryOutdoors, ACropGoesOnGrowingWhileItsPlotIsStrengthenedAndRaised) {
  OnServer([](services::Player& player) {
    ++player.FindFinished(BuildType::SignalTower)->buildingLvID;
    for (const ItemInfo& need : player.LevelOf(*player.FindFinished(BuildType::VegetationPool)).LevelUpMaterials())
      player.Give(need);
  });
  Quit();
  Launch();
  SignIn();
  PutInPotatoes();
  Visit(BuildType::VegetationPool, {"StrengthenBtn"});
  EXPECT_TRUE(Player::Sees("Gain: +0.1"));
  Click({"VegetationPoolStrengthenPanel/StrengthenBtn"});
  ASSERT_TRUE(WaitUntil([] { return Player::Read("VegetationPoolStrengthenPanel/Effect1ValueTxt") == "+0.1"; }));
  Click({"VegetationPoolStrengthenPanel/CloseBtn", "LvUpBtn", "ExcuteBtn"});
  ASSERT_TRUE(RunUntil([] { return !Building(BuildType::VegetationPool)->inTaskWork; }, 120));
  ASSERT_TRUE(WaitUntil([] { return Building(BuildType::VegetationPool)->BuildingLv() == 4; }));
  RunSeconds(1);
  KeepShot("Story_raised_plot");
  EXPECT_TRUE(Bed().isPlant);
  EXPECT_TRUE(InStep());
}

TEST_F(WorkshopStoryOutdoors, ASeedGrowsEvenIfTheLineIsCutBeforeItsStart) {
  servers->Faults().DropAt("logic.plantHandler.start");
  PutInPotatoes();
  ASSERT_TRUE(WaitUntil([] { return !NetBehaviour::Instance()->Unanswered().empty(); }));
  Await("the plant", [] { return Bed().isPlant; });
  EXPECT_EQ(Stock::Count(ItemType::Seed, 1001), 5);
  EXPECT_TRUE(InStep());
}

TEST_F(WorkshopStoryOutdoors, ASeedGrowsWhereItWasSownAlthoughTheAnswerComesAtAnotherPlot) {
  OnServer([](services::Player& player) {
    auto second = services::NewBuilding(player, player.design.Get<BuildingFix>(int(BuildType::VegetationPool)));
    second.posX = second.posZ = 15;
    player.account.buildings.push_back(second);
  });
  Quit();
  Launch();
  SignIn();
  const auto plots = model::Buildings().GetBuildingsWithType(BuildType::VegetationPool);
  ASSERT_EQ(plots.size(), 2u);
  const auto open = [](const std::shared_ptr<BuildingNet>& plot) {
    MsgCenter::SendMsgEasy(VgtaionPoolDevelop::OpenEnterPanel, plot->buildingGUID);
    Click({"VegetationPoolBtn"});
  };
  servers->Faults().AnswerLate(PlantAddSeedsRequest::kRoute.route, std::chrono::milliseconds(1000));
  open(plots[0]);
  Click({"'Seed potatoes'", "SeedPoolPanel/OKBtn", "MsgTipPanel/OKBtn"});
  kit::LeaveWindows();
  open(plots[1]);
  ASSERT_TRUE(WaitUntil([&] { return !plots[0]->progressDict.Empty(); }));
  EXPECT_TRUE(plots[1]->progressDict.Empty());
  RunFrames(3);
  EXPECT_TRUE(UIWindows::IsVisible(WindowID::VegetationPoolSeedPanel)) << "that of the second plot";
  EXPECT_TRUE(InStep());
}

TEST_F(WorkshopStoryOutdoors, ThePumpIsFilledToppedUpAndRunsDry) {
  const auto pump = Building(BuildType::WaterPump);
  Visit(BuildType::WaterPump, {"RefuelBtn", "AddFuelBtn"});
  ASSERT_TRUE(WaitUntil([] { return Player::Sees("30/30"); }));
  EXPECT_EQ(Fuel(), 20);
  EXPECT_TRUE(Player::Sees("In use"));

  servers->SkipTime(60);
  ASSERT_TRUE(WaitUntil([] { return Player::Sees("27/30"); }));
  Click({"RefuelBtn", "AddFuelBtn"});
  ASSERT_TRUE(WaitUntil([] { return Fuel() == 17; }));
  servers->SkipTime(900);
  ASSERT_TRUE(WaitUntil([&] { return pump->State() == BuildState::Normal; }));
  EXPECT_TRUE(InStep());
  EXPECT_EQ(Stock::Count(IdentityValueType::Water), 80 + 33 * 5);
}

TEST_F(WorkshopStoryOutdoors, APlotCannotBeSownWhileAHeroIsOnTheWayToTakeItDown) {
  Visit(BuildType::VegetationPool, {"VegetationPoolBtn", "'Seed potatoes'"});
  for (const bool isOnHisWay : {false, true}) {
    Building(BuildType::VegetationPool)->inTaskWork = isOnHisWay;
    UIWindows::Outdate();
    RunFrames(2);
    EXPECT_EQ(Player::CanPress("SeedPoolPanel/OKBtn"), !isOnHisWay);
  }
}

TEST_F(WorkshopStoryOutdoors, WhatCannotBePutInIsGreyAndSaysWhy) {
  PutInPotatoes();
  ASSERT_TRUE(WaitUntil([] { return Bed().isPlant; }));
  Visit(BuildType::VegetationPool, {"VegetationPoolBtn", "CoreBtn"});
  EXPECT_FALSE(Player::CanPress("SeedPoolPanel/OKBtn"));
  EXPECT_TRUE(Player::Sees("Something is growing there already"));

  OnServer([](services::Player& player) { player.account.resource.fuel = 5; });
  Quit();
  Launch();
  SignIn();
  Visit(BuildType::WaterPump, {"RefuelBtn"});
  EXPECT_FALSE(Player::CanPress("AddFuelPanel/AddFuelBtn"));
  EXPECT_TRUE(Player::Sees("Too little fuel to fill it"));
}

TEST_F(WorkshopStoryOutdoors, ACoreWorksForItsTimeAndTheTowerDeliversEachMorning) {
  Visit(BuildType::SignalTower,
        {"btn_Enter", "EnterBtn", "'Humming core'", "CoreInfoPanel/OKBtn", "MsgTipPanel/OKBtn"});
  ASSERT_TRUE(WaitUntil([] { return model::Tower().HasCore(); }));
  EXPECT_TRUE(WaitUntil([] { return Player::Sees("Swap the core"); }));
  EXPECT_TRUE(InStep());

  servers->SkipTime(720);
  ASSERT_TRUE(WaitUntil([] { return !model::Tower().HasCore(); }));
  EXPECT_TRUE(InStep());
  const int withCore = Fuel();
  EXPECT_GE(withCore, 50 + 28 * 720 / 840);
  EXPECT_LE(withCore, 50 + 48 * 720 / 840);
  OnServer([](services::Player& player) { services::BeginDay(player, 2); });
  EXPECT_TRUE(WaitUntil([&] { return Fuel() == withCore + 48; }));
}

}  // namespace
}  // namespace game
