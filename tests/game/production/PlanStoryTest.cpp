// The building plan: what it lists, what it replaces, and how long it lasts.
#include <gmock/gmock.h>

#include "game/base/construction/PlanQuestion.h"
#include "game/base/yard/BuildSceneMapGaEv.h"
#include "game/data/buildings/BuildingsInfo.h"
#include "game/data/depot/BuildMakeItemListData.h"
#include "game/data/depot/DepotInfo.h"
#include "game/data/heroes/HerosInfo.h"
#include "tests/game/production/BusyMotel.h"
#include "tests/support/engine/Shots.h"

namespace game {
namespace {

using ui::Player;

class PlanStory : public BusyMotel {
 protected:
  void PlayAgain() {
    Quit();
    Launch();
    SignIn();
  }

  void LoadTheWindowsAnew() {  // as after an outing
    UIWindows::DeleteWindowsOf(WindowHome::InTheMotel);
    UIWindows::ReadyWindowsOf(WindowHome::InTheMotel);
    UIWindows::OpenWindow(WindowID::MainPanel);
    RunFrames();
  }

  void ExpectThePlanForTheKitchen() {
    Visit(BuildType::CraftsmanTable, {"btn_Work"});
    EXPECT_TRUE(Player::Find("'Nuts and bolts'/BuildListTip"));
    EXPECT_FALSE(Player::Find("'Gears'/BuildListTip"));
    Click({"BuildList"});
    EXPECT_TRUE(Player::Sees("To upgrade: Kitchen"));
    EXPECT_TRUE(Player::Sees("Plank"));
  }
};

TEST_F(PlanStory, APlanOutlastsTheGameUntilItIsCarriedOut) {
  Visit(BuildType::Cook, {"btn_LevelUp", "MakeListBtn", "OKBtn"});
  EXPECT_TRUE(Player::Sees("To upgrade: Kitchen")) << "it says how to come by what is missing";
  Click({"BuildItemListPanel/CloseBtn", "ConstructPanel/CancelBtn", "btn_Close"});
  Visit(BuildType::CraftsmanTable, {"btn_LevelUp", "MakeListBtn"});
  EXPECT_TRUE(Player::Sees("That replaces the plan for: Kitchen."));
  RunSeconds(0.5);
  KeepShot("Plan_replaced");
  Click({"MsgTipPanel/CancelBtn", "CancelBtn", "btn_Close"});

  LoadTheWindowsAnew();
  ExpectThePlanForTheKitchen();
  PlayAgain();
  ExpectThePlanForTheKitchen();
  RunSeconds(0.5);
  KeepShot("Plan_kept");

  OnServer([](services::Player& player) {
    for (services::Building& building : player.account.buildings)
      if (building.Is(BuildType::Cook)) building.buildingLvID = player.LevelOf(building).NextBuildingLvID;
  });
  PlayAgain();
  Click({"BuildItemListBtn"});
  EXPECT_TRUE(Player::Sees("Nothing is planned"));
  EXPECT_TRUE(InStep());
}

TEST_F(PlanStory, APlanForOneOfTwoLikePlotsIsCarriedOutAtTheOther) {
  const auto raise = [](const std::shared_ptr<BuildingNet>& plot) {
    plot->buildingLvID = plot->Level()->NextBuildingLvID;
    MsgCenter::SendMsgEasy(BuildSceneBuilding::BuildLevelUp, plot);
  };
  const auto planned = Conjure(BuildType::VegetationPool, {10, 23}).Build(),
             like = Conjure(BuildType::VegetationPool, {10, 29}).Build(),
             better = Conjure(BuildType::VegetationPool, {29, 29}).Build();
  raise(better);
  auto plan = BuildMakeItemListData::Of(BuildMakeItemListType::LevelUp, int(BuildType::VegetationPool),
                                        Stock::Merged(planned->Level()->LevelUpMaterials()));
  plan.buildingGUID = planned->buildingGUID;
  MsgCenter::SendMsgEasy(BuildItemListPanel::MeterialList, plan);
  raise(better);
  Click({"BuildItemListBtn"});
  EXPECT_TRUE(Player::Sees("To upgrade: Farm plot"));
  Click({"BuildItemListPanel/CloseBtn"});
  raise(like);
  Click({"BuildItemListBtn"});
  EXPECT_TRUE(Player::Sees("Nothing is planned"));
}

TEST_F(PlanStory, APlanForANewPlotStaysWhileAHeroIsOnTheWayToRaiseAnother) {
  constexpr int kPlot = int(BuildType::VegetationPool);
  const auto raised = Conjure(BuildType::VegetationPool, {10, 23}).Build();
  auto plan = BuildMakeItemListData::Of(BuildMakeItemListType::LevelUp, kPlot,
                                        Stock::Merged(raised->Level()->LevelUpMaterials()));
  plan.buildingGUID = raised->buildingGUID;
  MsgCenter::SendMsgEasy(BuildItemListPanel::MeterialList, plan);
  NpcMgr::Order(NpcAiState::WorkLevelUp, model::Heroes().GetFreeHeros().front(), *raised, {});
  Click({"BuildItemListBtn"});
  EXPECT_TRUE(Player::Sees("Nothing is planned."));
  Click({"BuildItemListPanel/CloseBtn"});
  plan.buildMakeItemListType = BuildMakeItemListType::Build;
  AskToPlan(plan, [] {});
  Click({"OKBtn", "BuildItemListBtn"});
  EXPECT_TRUE(Player::Sees("To build: Farm plot"));
  EXPECT_TRUE(raised->inTaskWork);
}

TEST_F(PlanStory, APlanForWhichEverythingIsThereLeadsOnToTheYard) {
  constexpr int kTimberFrame = 1001;
  const ItemInfo needs[] = {{ItemType::Components, kTimberFrame, 1}};
  MsgCenter::SendMsgEasy(BuildItemListPanel::MeterialList,
                         BuildMakeItemListData::Of(BuildMakeItemListType::Build, int(BuildType::WaterPump), needs));
  Visit(BuildType::CraftsmanTable, {"btn_Work", "BuildList", "BuildItemListPanel/BuildBtn"});
  ASSERT_TRUE(Motel().buildMap->build->currentConstruction);
  EXPECT_EQ(Motel().buildMap->build->currentConstruction->buildingID, BuildType::WaterPump);
  EXPECT_FALSE(UIWindows::IsVisible(WindowID::MakeComponentPanel));
}

TEST_F(PlanStory, APlanMadeAtAnUpgradeLeadsBackToItOnceEverythingIsThere) {
  Visit(BuildType::Cook, {"btn_LevelUp", "MakeListBtn", "OKBtn", "BuildItemListPanel/CloseBtn"});
  RunSeconds(0.5);
  Player::Click("MakeListBtn");
  EXPECT_TRUE(Player::Sees("To upgrade: Kitchen")) << "it is planned already, so nothing is asked";
  EXPECT_FALSE(Player::Find("BuildItemListPanel/BuildBtn"));
  OnServer([](services::Player& player) {
    for (const ItemType type : {ItemType::Material_Chip, ItemType::RawMaterial, ItemType::Components})
      for (int id = 1001; id <= 1003; ++id) player.Give({type, id, 50});
  });
  ASSERT_TRUE(RunUntil([] { return Player::Sees("Everything is there."); }, 2));
  EXPECT_FALSE(Player::Sees("Stand at it")) << "the player stands there";
  RunSeconds(0.5);
  KeepShot("Plan_of_an_upgrade_ready");
  Click({"BuildItemListPanel/BuildBtn", "ConstructPanel/ExcuteBtn"});
  RunSeconds(0.5);
  Click({"BuildItemListBtn"});
  EXPECT_TRUE(Player::Sees("Nothing is planned.")) << "the hero is on the way, and has the goods";
}

TEST_F(PlanStory, AnUpgradeThatLacksBuildPointsOrWaterIsNotReady) {
  Visit(BuildType::SignalTower, {"btn_LvUp", "MakeListBtn", "OKBtn", "BuildItemListPanel/CloseBtn", "CancelBtn"});
  const struct {
    int water;
    bool hasPoints;
    const char* says;
  } cases[] = {{100, false, "Missing in all: Build points\u00A0X"},
               {0, true, "Missing in all: Water\u00A0X30."},
               {100, true, "Stand at it, press Use and choose Upgrade."}};
  for (const auto& now : cases) {
    OnServer([&](services::Player& player) {
      for (const ItemType type : {ItemType::Material_Chip, ItemType::RawMaterial, ItemType::Components})
        for (int id = 1001; id <= 1006; ++id) player.Give({type, id, 50});
      player.account.resource.water = now.water;
      for (services::Building& building : player.account.buildings) {
        const int next = player.LevelOf(building).NextBuildingLvID;
        if (now.hasPoints && next != 0 && !building.Is(BuildType::SignalTower)) building.buildingLvID = next;
      }
    });
    PlayAgain();
    Click({"BuildItemListBtn"});
    EXPECT_TRUE(Player::Sees(now.says)) << Player::Read("BuildItemListPanel/Missing_n");
    EXPECT_EQ(Player::Sees("adds build points"), !now.hasPoints);
    EXPECT_TRUE(Player::Find("YardBtn")) << "no other way leads to that shop";
    RunSeconds(0.5);
    KeepShot(fmt::format("Plan_with_{}_water{}", now.water, now.hasPoints ? "" : "_without_points"));
  }
}

TEST_F(PlanStory, TheBuildListLeadsToThePlanOfABuildingThatIsPlanned) {
  for (int id = 1001; id <= 1005; ++id) model::Depot().UpdateItemDic({int(ItemType::Material_Chip), id, 0});
  UIWindows::OpenWindow(WindowID::BaseBuild);
  for (const char* building : {"Water pump", "Farm plot"}) {
    Player::Click(fmt::format("'{}'/ItemListBtn", building));
    Player::Click("OKBtn");
    EXPECT_TRUE(Player::Find(fmt::format("'{}'/SeePlanBtn", building)));
  }
  EXPECT_FALSE(Player::Find("'Water pump'/SeePlanBtn")) << "its plan has been replaced";
  Player::Click("SeePlanBtn");
  EXPECT_TRUE(Player::Sees("To build: Farm plot"));
}

TEST_F(PlanStory, AMaterialCountsOnceForAllThatTakesIt) {
  constexpr int kCopper = 1005, kCable = 1004, kSpring = 1005;
  ASSERT_EQ(Stock::Count(ItemType::Material_Chip, kCopper), 6);
  const ItemInfo needs[] = {
      {ItemType::Components, kCable, 3}, {ItemType::Components, kSpring, 2}, {ItemType::Material_Chip, kCopper, 3}};
  MsgCenter::SendMsgEasy(BuildItemListPanel::MeterialList,
                         BuildMakeItemListData::Of(BuildMakeItemListType::LevelUp, int(BuildType::Cook), needs));
  Click({"BuildItemListBtn"});
  RunSeconds(0.5);
  KeepShot("Plan_shared");
  EXPECT_THAT(Player::Read("'Cable'/'Copper'/txt_MeterialNum"), testing::EndsWith(">3</color>/2"));
  EXPECT_THAT(Player::Read("'Spring'/'Copper'/txt_MeterialNum"), testing::EndsWith(">1</color>/2"));
  EXPECT_THAT(Player::Read("Missing_n"), testing::HasSubstr("Copper\u00A0X1"));
}

}  // namespace
}  // namespace game
