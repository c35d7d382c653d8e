// Rows that say what the player finds, receives or gets by crushing, and the lists that are made from them.
#pragma once

#include <array>
#include <vector>

#include "game/data/tables/rows/ItemType.h"
#include "game/data/tables/rows/StaticFix.h"

namespace game {

// BonusConfigData is one entry of a loot cell.
struct BonusConfigData {
  ItemType type{};
  int id = 0, minNum = 0, maxNum = 0;
  int minWeight = 0, maxWeight = 0;  // the entry's range during a weighted draw
  int weight = 0;
  bool isEmpty = false;
  FIELDS(BonusConfigData, type, id, minNum, maxNum, minWeight, maxWeight, weight, isEmpty)
};

// BonusConfigFix is what a container holds: items that are always there, and items drawn by weight.
struct BonusConfigFix : StaticFix {
  int BonusId = 0;
  std::string SafeBonus{};    // "kind-id-least-most,…"
  std::string RandomBonus{};  // "kind-id-least-most-weight,EMPTY-weight,…"
  int RandomMin = 0, RandomMax = 0;
  std::vector<BonusConfigData> safeList{}, randomList{};  // filled by StaticData::GetBonusConfigFixData
  FIELDS(BonusConfigFix, BonusId, SafeBonus, RandomBonus, RandomMin, RandomMax, safeList, randomList)

  int Index() const override { return BonusId; }
};

struct BounsDataFix_Item {
  int itemRatio = 0;  // percent
  ItemType itemType{};
  int itemID = 0, itemCount = 0;
  FIELDS(BounsDataFix_Item, itemRatio, itemType, itemID, itemCount)
};

struct BounsDataFix_Items {
  int bonusID = 0;
  std::string bonusDesc{};
  std::vector<BounsDataFix_Item> items{};
  FIELDS(BounsDataFix_Items, bonusID, bonusDesc, items)
};

// BounsDataFix is a reward of up to five items, each with its own chance.
struct BounsDataFix : StaticFix {
  int bonusID = 0;
  std::string bonusDesc{};
  int item1Ratio = 0, item2Ratio = 0, item3Ratio = 0, item4Ratio = 0, item5Ratio = 0;
  ItemType item1Type{}, item2Type{}, item3Type{}, item4Type{}, item5Type{};
  int item1ID = 0, item2ID = 0, item3ID = 0, item4ID = 0, item5ID = 0;
  int item1Count = 0, item2Count = 0, item3Count = 0, item4Count = 0, item5Count = 0;
  FIELDS(BounsDataFix, bonusID, bonusDesc, item1Ratio, item1Type, item1ID, item1Count, item2Ratio, item2Type, item2ID,
         item2Count, item3Ratio, item3Type, item3ID, item3Count, item4Ratio, item4Type, item4ID, item4Count, item5Ratio,
         item5Type, item5ID, item5Count)

  int Index() const override { return bonusID; }

  std::array<BounsDataFix_Item, 5> Slots() const {
    return {{{item1Ratio, item1Type, item1ID, item1Count},
             {item2Ratio, item2Type, item2ID, item2Count},
             {item3Ratio, item3Type, item3ID, item3Count},
             {item4Ratio, item4Type, item4ID, item4Count},
             {item5Ratio, item5Type, item5ID, item5Count}}};
  }
};

// BonusCrushFix is what one item yields when it is crushed.
struct BonusCrushFix : StaticFix {
  int bonusID = 0;
  std::string bonusDesc{};
  ItemType item1Type{}, item2Type{}, item3Type{};
  int item1ID = 0, item2ID = 0, item3ID = 0;
  int item1Count = 0, item2Count = 0, item3Count = 0;
  FIELDS(BonusCrushFix, bonusID, bonusDesc, item1Type, item1ID, item1Count, item2Type, item2ID, item2Count, item3Type,
         item3ID, item3Count)

  int Index() const override { return bonusID; }

  std::array<ItemInfo, 3> Yield() const {
    return {{{item1Type, item1ID, item1Count}, {item2Type, item2ID, item2Count}, {item3Type, item3ID, item3Count}}};
  }
};

}  // namespace game
