// Loot in the game itself: BonusUtil rolls it for scenes that one device plays alone, and the functions in `loot` are
// for containers.
#pragma once

#include <optional>

#include "game/Common.h"
#include "game/data/rules/LootRolls.h"

namespace game {

// BonusUtil draws from the engine's random generator, so it must not be used in a battle.
struct BonusUtil {
  FIELDS(BonusUtil)

  static std::optional<LootList> InitSearchList_OffLine(int bonusId);  // none without such a row
  static LootList SendBonus(int bonusId);
};

struct BonusWeightSort {
  FIELDS(BonusWeightSort)

  static int Compare(const BonusConfigData& x, const BonusConfigData& y);
};

// SearchListDataSort puts the best quality first, and among equals the heaviest.
struct SearchListDataSort {
  FIELDS(SearchListDataSort)

  static int Compare(const SearchListData& x, const SearchListData& y);
};

namespace loot {

// TableItems is a FindItem that looks in the game's own tables.
struct TableItems {
  const Item_Fix* operator()(ItemType type, int id) const;
};

// Take returns a copy of the stack, and sets the stack's count in the list to 0.
std::optional<SearchListData> Take(LootList& list, ItemType type, int id);
std::vector<SearchListData> TakeAll(LootList& list);
void SortBestFirst(std::vector<SearchListData>& stacks);

}  // namespace loot
}  // namespace game
