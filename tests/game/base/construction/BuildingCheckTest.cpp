/*
 * Checks what BuildingCheck answers when an action is asked for: the number of a tip, with 0 for
 * no objection, and the materials or repairs that the stock allows. The building and the order are
 * passed in, while the signal tower, the depot and the water are read from the shared models. Each
 * test therefore has to fill those models before it asks.
 */
#include "game/base/work/BuildingCheck.h"

#include <gmock/gmock.h>

#include "game/data/Model.h"
#include "game/data/buildings/BuildingsInfo.h"
#include "game/data/depot/DepotInfo.h"
#include "game/data/player/PlayerInfo.h"
#include "game/data/tables/StaticData.h"
#include "game/data/tables/rows/BuildType.h"
#include "game/data/tables/rows/Items.h"
#include "tests/support/engine/WorldTest.h"

namespace game {
namespace {

class BuildingCheckTest : public WorldTest {
 protected:
  // The level's id is made from type and level: a type numbered 1003 at level 2 gives 3 * 100 + 2
  // = 302. The GUID is the type's name, so two buildings of one type share it.
  static BuildingNet At(BuildType type, int level, BuildState state = BuildState::Normal) {
    BuildingNet building;
    building.buildingGUID = EnumName(type);
    building.buildingID = int(type);
    building.buildingLvID = (int(type) - 1000) * 100 + level;
    building.status = int(state);
    return building;
  }

  // Overwrites the counts of items the depot already lists and adds no new ones. Water is kept
  // with the player instead of the depot.
  static void Hold(int ofEachItem, int water) {
    for (auto& [type, counts] : model::Depot().depotItemDic)
      for (auto& [id, count] : counts) count = ofEachItem;
    model::Player().currAssestsData.Set(IdentityValueType::Water, water);
  }

  // The size before each Add serves as the key, so entries are numbered from 0 and equal items
  // stay separate.
  static ChosenItems Order(std::initializer_list<ItemInfo> items) {
    ChosenItems order;
    for (const ItemInfo& item : items) order.Add(int(order.Size()), item);
    return order;
  }

  BuildingCheck& check = BuildingCheck::Instance();
};

TEST_F(BuildingCheckTest, TheFirstRuleThatFailsGivesTheTip) {
  constexpr BuildFunc Build = BuildFunc::Build, LevelUp = BuildFunc::LevelUp, Make = BuildFunc::Make;
  using enum BuildType;
  const BuildingNet tower = At(SignalTower, 2), fallen = At(SignalTower, 2, BuildState::Broken);
  // Rows differing in one value show the order of the rules. For the kitchen at level 5, more
  // water turns 1167 into 1441 though items are lacking in both, so the water is asked about
  // first.
  const struct {
    BuildFunc action;
    BuildingNet building, tower;
    int items, water, tip;
  } cases[] = {{Build, At(Cook, 1), tower, 0, 0, 0},
               {LevelUp, At(Cook, 1), tower, 99, 99, 0},
               {LevelUp, At(Cook, 5), tower, 0, 0, 1167},
               {LevelUp, At(Cook, 5), tower, 0, 999, 1441},
               {LevelUp, At(Cook, 2), tower, 0, 99, 1223},
               {LevelUp, At(Cook, 1), At(SignalTower, 2, BuildState::Building), 99, 99, 1223},
               {LevelUp, At(Cook, 1), tower, 0, 99, 1222},
               {LevelUp, tower, tower, 0, 999, 1220},
               {Make, At(CraftsmanTable, 1), tower, 99, 99, 0},
               {Make, At(CraftsmanTable, 1), fallen, 0, 99, 1219},
               {Make, At(CraftsmanTable, 1), tower, 0, 99, 1222},
               {Make, At(CrushMachine, 1), tower, 0, 99, 0}};
  for (const auto& c : cases) {
    // The fixed key makes each row's tower replace the one before.
    model::Buildings().allBuildings.Set("tower", std::make_shared<BuildingNet>(c.tower));
    Hold(c.items, c.water);
    // The subtraction gives the row's index for the failure message, which works only while c is a
    // reference into cases.
    EXPECT_EQ(check.IsCanExecute(c.action, c.building, Order({{ItemType::Components, 1001, 1}})), c.tip) << &c - cases;
  }
}

TEST_F(BuildingCheckTest, CostsAddUpAndAreCappedByTheStock) {
  Hold(1, 5);
  const ItemInfo wood = StaticData::Current().StaticFix<Item_17CoFix>(1001)->Materials()[0];
  // Two entries of the same item, 2 and 3, must come back as one cost for 5. The single piece in
  // stock does not limit it.
  const ChosenItems needed = check.GetNeedMeterial(
      BuildType::CraftsmanTable, Order({{ItemType::Components, 1001, 2}, {ItemType::Components, 1001, 3}}));
  EXPECT_EQ(needed.Get(1), (ItemInfo{wood.itemType, wood.itemID, wood.itemCount * 5}));

  BuildingNet kitchen = At(BuildType::Cook, 2);
  kitchen.curHp = kitchen.MaxHP();
  EXPECT_FALSE(check.GetRepairNum(kitchen));
  // Losing 41 points takes three sets, as two restore only 40. The stock pays for one, hence 20
  // points.
  kitchen.curHp -= 41;  // a set of materials restores 20
  EXPECT_THAT(check.GetRepairNum(kitchen)->Values(), testing::ElementsAre(3, 1));
  EXPECT_EQ(check.GetCanRepairMaxHP(kitchen), 20);

  // A stock equal to the need is enough: 5 of 5 passes and 6 of 5 gives the tip.
  EXPECT_EQ(check.CheckResource(ItemType::Resource, 1002, 5), 0);
  EXPECT_EQ(check.CheckResource(ItemType::Resource, 1002, 6), 562);
  EXPECT_EQ(check.CheckResource(ItemType::Resource, 1005, 6), 0);
  EXPECT_EQ(check.CheckResource(wood.itemType, wood.itemID, 2), 553);
}

}  // namespace
}  // namespace game
