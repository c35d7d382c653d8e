// What a row of the loot tables gives. The caller provides the random numbers: from the battle's goods stream, the
// engine's generator or the server's. Which entries use a random number is part of the rules, because it decides every
// later roll.
#pragma once

#include "engine/core/Dictionary.h"
#include "engine/core/FunctionRef.h"
#include "engine/core/Hookable.h"
#include "game/data/tables/rows/Item_Fix.h"
#include "game/data/tables/rows/Loot.h"

namespace game {

struct SearchListData : engine::Hookable {
  ItemType itemType{};
  int itemId = 0;
  int itemNum = 0;
  FIELDS(SearchListData, itemType, itemId, itemNum)

  SearchListData() = default;
  SearchListData(ItemType type, int id, int num) : itemType(type), itemId(id), itemNum(num) {}
  bool operator==(const SearchListData& b) const {
    return itemType == b.itemType && itemId == b.itemId && itemNum == b.itemNum;
  }

  void SetNum(int num);  // adds `num`
  void ClearNum();
};

// LootList has stacks by kind and id, in the order in which they were found. A stack that was taken stays in the list
// with a count of 0.
using LootList = engine::Dictionary<ItemType, engine::Dictionary<int, SearchListData>>;

namespace loot {

using Draw = engine::FunctionRef<int(int least, int end)>;  // `end` is excluded
using FindItem = engine::FunctionRef<const Item_Fix*(ItemType type, int id)>;

// RollCapped gives the row's safe items, and each other item by its own percent chance. Only the best RandomMax of
// those others are kept.
LootList RollCapped(const BonusConfigFix& row, FindItem findItem, Draw draw);
// RollWeighted gives the row's safe items, and RandomMin to RandomMax different others, drawn by weight.
LootList RollWeighted(const BonusConfigFix& row, FindItem findItem, Draw draw);
// RollSlots gives each filled slot for which `wins` returns true.
LootList RollSlots(const BounsDataFix& row, engine::FunctionRef<bool(const BounsDataFix_Item&)> wins);

// CompareWorth is the order in which RollCapped drops entries: low quality first, and among equals the more likely one.
int CompareWorth(const BonusConfigData& x, const BonusConfigData& y, FindItem findItem);

void Add(LootList& list, const SearchListData& stack);
SearchListData* Find(LootList& list, ItemType type, int id);
std::vector<SearchListData> Remaining(const LootList& list);  // without the empty stacks

}  // namespace loot
}  // namespace game
