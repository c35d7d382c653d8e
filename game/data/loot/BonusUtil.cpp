#include "game/data/loot/BonusUtil.h"

#include "engine/core/Random.h"
#include "game/data/tables/StaticData.h"

namespace game {

std::optional<LootList> BonusUtil::InitSearchList_OffLine(int bonusId) {
  HOOK(&BonusUtil::InitSearchList_OffLine, bonusId);
  const auto row = StaticData::Current().GetBonusConfigFixData().Get(bonusId);
  if (!row) return std::nullopt;
  return loot::RollCapped(*row, loot::TableItems(), [](int least, int end) { return Random::Range(least, end); });
}

LootList BonusUtil::SendBonus(int bonusId) {
  HOOK(&BonusUtil::SendBonus, bonusId);
  const auto row = StaticData::Current().GetBounsFixData().Get(bonusId);
  if (!row) return {};
  return loot::RollSlots(*row,
                         [](const BounsDataFix_Item& slot) { return Random::Value() <= slot.itemRatio / 100.0f; });
}

int BonusWeightSort::Compare(const BonusConfigData& x, const BonusConfigData& y) {
  HOOK(&BonusWeightSort::Compare, x, y);
  return loot::CompareWorth(x, y, loot::TableItems());
}

int SearchListDataSort::Compare(const SearchListData& x, const SearchListData& y) {
  HOOK(&SearchListDataSort::Compare, x, y);
  const auto rank = [](const SearchListData& stack) {
    const Item_Fix* item = loot::TableItems()(stack.itemType, stack.itemId);
    return std::tuple(item ? -item->itemQuality : 0, item ? -item->itemWeight : 0, stack.itemId);
  };
  const auto order = rank(x) <=> rank(y);
  return (order > 0) - (order < 0);
}

namespace loot {

const Item_Fix* TableItems::operator()(ItemType type, int id) const {
  return StaticData::Current().FindItem(type, id);
}

std::optional<SearchListData> Take(LootList& list, ItemType type, int id) {
  SearchListData* stack = Find(list, type, id);
  if (!stack) return std::nullopt;
  const SearchListData taken = *stack;
  stack->ClearNum();
  return taken;
}

std::vector<SearchListData> TakeAll(LootList& list) {
  std::vector<SearchListData> stacks = Remaining(list);
  for (const SearchListData& stack : stacks) Take(list, stack.itemType, stack.itemId);
  return stacks;
}

void SortBestFirst(std::vector<SearchListData>& stacks) {
  std::ranges::stable_sort(stacks, [](const auto& x, const auto& y) { return SearchListDataSort::Compare(x, y) < 0; });
}

}  // namespace loot

const bool kLootEntryExposed = script::Expose<&SearchListData::SetNum, &SearchListData::ClearNum>();

TYPES(BonusUtil, BonusWeightSort, SearchListData, SearchListDataSort);

}  // namespace game
