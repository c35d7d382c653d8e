// Loot on this side of the game: the rolls of the scenes that one device plays alone, and what containers share.
#pragma once

#include <optional>

#include "game/Common.h"
#include "game/data/rules/LootRolls.h"

namespace game {

// These draw from the engine's generator, so never in a battle.
struct BonusUtil {
  FIELDS(BonusUtil)

  static std::optional<LootList> InitSearchList_OffLine(int bonusId);  // none without such a row
  static LootList SendBonus(int bonusId);
};

struct BonusWeightSort {
  FIELDS(BonusWeightSort)

  static int Compare(const BonusConfigData& x, const BonusConfigData& y);
};

// The best first, and among equals the heaviest.
struct SearchListDataSort {
  FIELDS(SearchListDataSort)

  static int Compare(const SearchListData& x, const SearchListData& y);
};

namespace loot {

// The FindItem of the game's own tables.
struct TableItems {
  const Item_Fix* operator()(ItemType type, int id) const;
};

// A copy of the stack, whose count in the list becomes 0.
std::optional<SearchListData> Take(LootList& list, ItemType type, int id);
std::vector<SearchListData> TakeAll(LootList& list);
void SortBestFirst(std::vector<SearchListData>& stacks);

}  // namespace loot
}  // namespace game
