// The formulas of building work, on tables small enough to check by hand.
#include "game/base/work/BuildHelper.h"
#include "game/base/work/BuildingCheck.h"

#include "game/base/work/BuildCI.h"
#include "game/data/Model.h"
#include "game/data/buildings/BuildingsInfo.h"
#include "game/data/buildings/DispelInfo.h"
#include "game/data/heroes/HerosInfo.h"
#include "game/data/tables/StaticData.h"
#include "game/data/tables/rows/BuildType.h"
#include "game/data/tables/rows/Buildings.h"
#include "game/data/tables/rows/Config.h"
#include "tests/support/engine/WorldTest.h"

namespace game {
namespace {

class BuildHelperTest : public WorldTest {
 protected:
  BuildHelperTest() {
    Replace<BuildingFix>(R"([{"BuildingID": 1015, "BuildingLvID": 1, "FuelConsume": 2}, {"BuildingID": 1026}])");
    Replace<BuildingLvFix>(R"([
      {"BuildingLvID": 1, "BuildingLv": 1, "NextBuildingLvID": 2, "HP": 100, "HPPlus": 51, "BuildPointPlus": 1,
       "ProductSpeed": 2, "WorkPoint": 9, "WorkerCount": 3},
      {"BuildingLvID": 2, "BuildingLv": 2, "PreBuildingLvID": 1, "NextBuildingLvID": 3, "BuildPointPlus": 10},
      {"BuildingLvID": 3, "BuildingLv": 3, "PreBuildingLvID": 2, "BuildPointPlus": 100}])");
    Replace<BuildingLvSpecialFix>(
        R"([{"BuildingLvID": 1, "MaxFuel": 50, "ProductWaterConsumeFuel": 3, "ProductWaterTimeInterval": 10}])");
    Replace<Item_16RaMaFix>(
        R"([{"itemID": 1, "itemType": 16, "atlasName": "Icons", "iconName": "wood", "WorkPoint": 5, "CrushPoint": 50}])");
    Replace<Item_17CoFix>(
        R"([{"itemID": 1, "itemType": 17, "atlasName": "Icons", "iconName": "gears", "WorkPoint": 10, "CrushPoint": 100}])");
    model::Heroes().Find(1001)->heroAttributePoint.Set(HeroPROP::WORK_VAL, 10);
    model::Heroes().Find(1002)->heroAttributePoint.Set(HeroPROP::WORK_VAL, 15);
  }

  template <class Row>
  void Replace(const std::string& rows) {
    AddContent("DataSheet/" + std::string(kTablePath<Row>), rows);
  }

  static BuildingNet Building(BuildType type, int level = 1) {
    BuildingNet building;
    building.buildingID = int(type);
    building.buildingLvID = level;
    building.curHp = 40;
    return building;
  }

  const HeroIds pair{1001, 1002};
  const ChosenItems order{
      {1, {ItemType::RawMaterial, 1, 2}}, {2, {ItemType::Components, 1, 4}}, {3, {ItemType::Seed, 1, 9}}};
};

TEST_F(BuildHelperTest, TimesAreWorkOverTheHeroesSumRoundedUp) {
  const struct {
    BuildFunc action;
    BuildType type;
    int seconds;
  } cases[] = {
      {BuildFunc::Build, BuildType::CraftsmanTable, 240},   {BuildFunc::LevelUp, BuildType::CraftsmanTable, 123},
      {BuildFunc::TakeDown, BuildType::CraftsmanTable, 96}, {BuildFunc::Make, BuildType::CraftsmanTable, 60},
      {BuildFunc::Make, BuildType::CrushMachine, 600},      {BuildFunc::Make, BuildType::WaterPump, 170},
      {BuildFunc::Move, BuildType::CraftsmanTable, 0}};
  for (const auto& c : cases) {
    EXPECT_EQ(BuildHelper::GetPersonNeedTime(c.action, Building(c.type), pair, order), c.seconds) << EnumName(c.action);
  }
  EXPECT_EQ(BuildHelper::GetPersonNeedTime(BuildFunc::Build, Building(BuildType::CraftsmanTable), {}, {}), 0);

  model::Dispel().allDispel.Set("", {.fuel = 7});
  EXPECT_EQ(BuildHelper::GetWaterPumpLeftTime(Building(BuildType::WaterPump), true), 30);
}

TEST_F(BuildHelperTest, RawMaterialCostsTimeButNoWater) {
  const BuildingNet workshop = Building(BuildType::CraftsmanTable);
  const float rate = StaticData::Current().ConfigData<float>(Config::CostWaterRate);
  ASSERT_GT(rate, 0);
  EXPECT_EQ(BuildHelper::GetWaterConsume(BuildFunc::Make, workshop, order), std::ceil(40 * rate));
  EXPECT_EQ(BuildHelper::GetWaterConsume(BuildFunc::LevelUp, workshop, order), std::ceil(9 * rate));
  EXPECT_EQ(BuildHelper::GetWaterConsume(BuildFunc::Build, workshop, order), 0);
  EXPECT_EQ(BuildHelper::GetPersonEnergyConsume(workshop, 31), 2);
}

TEST_F(BuildHelperTest, LevelsFallBackToTheFirstAndPointsSumTheWholeChain) {
  EXPECT_EQ(BuildCI::GetMaxHp(Building(BuildType::CraftsmanTable, 0)), 100);
  EXPECT_EQ(BuildCI::GetMaxHp(Building(BuildType::Desk, 0)), 0);
  EXPECT_EQ(BuildCI::GetNeedPersonCount(Building(BuildType::Desk)), 1);
  EXPECT_EQ(BuildCI::GetBuildMaxLevel(BuildType::CraftsmanTable), 3);

  for (const BuildState state : {BuildState::Building, BuildState::Normal}) {
    auto building = std::make_shared<BuildingNet>(Building(BuildType::CraftsmanTable, 3));
    building->status = int(state);
    building->buildingGUID = EnumName(state);
    model::Buildings().AddBuilding(building);
  }
  EXPECT_EQ(BuildHelper::GetBuildPoint(), 111);
}

}  // namespace
}  // namespace game
