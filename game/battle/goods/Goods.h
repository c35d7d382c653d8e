// Goods says what kind of item or thing something is (its AID), and which one of the running scene (its SID, or serial
// number).
#pragma once

#include "game/Common.h"
#include "game/data/tables/rows/ItemType.h"

namespace game {

// The kinds of items have the numbers of ItemType plus 100.
enum class GoodsType {
  Min_Item_Value = 100,
  ItemPills,
  ItemMisc,
  ItemMaterial,
  ItemComponemt,
  ItemTools,
  ItemFood,
  ItemWater,
  ItemDarg,
  ItemBadage,
  ItemSpecial,
  ItemCollection,
  ItemFuel,
  ItemMaterial_Battle,
  ItemMaterial_Rubbish,
  ItemMaterial_Chip,
  ItemRawMaterial,
  ItemComponents,
  ItemSeed,
  ItemOriginalMatOfFood,
  ItemCookFood,
  ItemOriginalMatOfPill,
  ItemDIYPill,
  ItemResource,
  Max_Item_Value,

  Min_Thing_Value = 200,
  ThingPharos,  // a lighthouse
  ThingArms,
  ThingEquip,
  ThingPick,
  ThingSearch,
  ThingSearchList,  // a container
  ThingPortal,
  ThingDeadDrop,
  ThingThorn,
  ThingDropBox,   // a breakable box
  ThingPickDrop,  // a dropped stack
  GarbageList,
  PVPShop,
  ThingSpecial = 280,
  Max_Thing_Value,
};
ENUM(GoodsType, Min_Item_Value, ItemPills, ItemMisc, ItemMaterial, ItemComponemt, ItemTools, ItemFood, ItemWater,
     ItemDarg, ItemBadage, ItemSpecial, ItemCollection, ItemFuel, ItemMaterial_Battle, ItemMaterial_Rubbish,
     ItemMaterial_Chip, ItemRawMaterial, ItemComponents, ItemSeed, ItemOriginalMatOfFood, ItemCookFood,
     ItemOriginalMatOfPill, ItemDIYPill, ItemResource, Max_Item_Value, Min_Thing_Value, ThingPharos, ThingArms,
     ThingEquip, ThingPick, ThingSearch, ThingSearchList, ThingPortal, ThingDeadDrop, ThingThorn, ThingDropBox,
     ThingPickDrop, GarbageList, PVPShop, ThingSpecial, Max_Thing_Value)

constexpr bool IsItem(GoodsType type) {
  return type > GoodsType::Min_Item_Value && type < GoodsType::Max_Item_Value;
}

// GTSpecialID names the rows of the special things. "LB" is a level boundary: of a level's centre or corner, or up or
// down from the level.
enum class GTSpecialID {
  Trigger = 1,
  Trap = 10,
  TrapMeat,
  Spawn = 20,
  SpawnMonster,
  Transmit = 30,
  TransmitExit,
  LBCe0 = 100,
  LBCo0,
  LBDo0,
  LBUp1 = 110,
  LBCo1,
  LBDo1,
  LBUp2 = 120,
  LBCo2,
};
ENUM(GTSpecialID, Trigger, Trap, TrapMeat, Spawn, SpawnMonster, Transmit, TransmitExit, LBCe0, LBCo0, LBDo0, LBUp1,
     LBCo1, LBDo1, LBUp2, LBCo2)

struct GoodsItemPlugins {
  FIELDS(GoodsItemPlugins)

  static GoodsType ToGoods(ItemType type);
  static ItemType ToItem(GoodsType type);
};

struct Goods : Hookable {
  static constexpr int TYPEPOWER = 1000;
  static constexpr int IDPOWER = 1'000'000;

  int id = 0;
  GoodsType type{};
  int AID = 0;
  int SID = 0;  // from 1, in the order of registration
  FIELDS(Goods, id, type, AID, SID)

  explicit Goods(int id = 0, GoodsType type = {})
      : id(id % IDPOWER), type(GoodsType(int(type) % TYPEPOWER)), AID(int(this->type) * IDPOWER + this->id) {}

  int CompareTo(const Goods& other) const;
};

}  // namespace game
