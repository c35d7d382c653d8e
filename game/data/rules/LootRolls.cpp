#include "game/data/rules/LootRolls.h"

#include <algorithm>
#include <numeric>

#include "engine/core/Log.h"

namespace game {

void SearchListData::SetNum(int num) {
  itemNum += num;
}

void SearchListData::ClearNum() {
  itemNum = 0;
}

namespace loot {
namespace {

SearchListData DrawStack(const BonusConfigData& entry, Draw draw) {
  return {entry.type, entry.id, draw(entry.minNum, std::max(entry.minNum, entry.maxNum) + 1)};
}

LootList SafeItems(const BonusConfigFix& row, FindItem findItem, Draw draw) {
  LootList list;
  for (const BonusConfigData& entry : row.safeList)
    if (findItem(entry.type, entry.id)) Add(list, DrawStack(entry, draw));
  return list;
}

bool AddIfNew(LootList& list, const SearchListData& stack, int bonusId) {
  if (list[stack.itemType].Add(stack.itemId, stack)) return true;
  engine::Log::Error("{0}WrongId!!!{1}", bonusId, stack.itemId);
  return false;
}

}  // namespace

LootList RollCapped(const BonusConfigFix& row, FindItem findItem, Draw draw) {
  LootList list = SafeItems(row, findItem, draw);
  std::vector<BonusConfigData> kept;
  for (const BonusConfigData& entry : row.randomList)
    if (!entry.isEmpty && entry.weight >= draw(1, 101) && findItem(entry.type, entry.id)) kept.push_back(entry);

  std::ranges::stable_sort(kept, [&](const auto& x, const auto& y) { return CompareWorth(x, y, findItem) < 0; });
  kept.erase(kept.begin(), kept.end() - std::clamp(row.RandomMax, 0, int(kept.size())));
  for (const BonusConfigData& entry : kept) AddIfNew(list, DrawStack(entry, draw), row.BonusId);
  return list;
}

LootList RollWeighted(const BonusConfigFix& row, FindItem findItem, Draw draw) {
  LootList list = SafeItems(row, findItem, draw);
  if (row.randomList.empty()) return list;
  int turns = draw(row.RandomMin, row.RandomMax + 1);
  if (turns > int(row.randomList.size())) return list;

  for (std::vector<BonusConfigData> left = row.randomList; turns > 0; --turns) {
    const int total = std::accumulate(left.begin(), left.end(), 0, [](int sum, auto& it) { return sum + it.weight; });
    if (total <= 0) break;
    auto drawn = left.begin();
    for (int point = draw(1, total + 1); point > drawn->weight; ++drawn) point -= drawn->weight;
    if (drawn->isEmpty || (findItem(drawn->type, drawn->id) && AddIfNew(list, DrawStack(*drawn, draw), row.BonusId)))
      left.erase(drawn);
  }
  return list;
}

LootList RollSlots(const BounsDataFix& row, engine::FunctionRef<bool(const BounsDataFix_Item&)> wins) {
  LootList list;
  for (const BounsDataFix_Item& slot : row.Slots())
    if (slot.itemCount > 0 && slot.itemType != ItemType::None && wins(slot))
      Add(list, {slot.itemType, slot.itemID, slot.itemCount});
  return list;
}

int CompareWorth(const BonusConfigData& x, const BonusConfigData& y, FindItem findItem) {
  const auto rank = [&](const BonusConfigData& entry) {
    const Item_Fix* item = findItem(entry.type, entry.id);
    return std::tuple(item ? item->itemQuality : 0, -entry.weight, entry.type, entry.id);
  };
  const auto order = rank(x) <=> rank(y);
  return (order > 0) - (order < 0);
}

void Add(LootList& list, const SearchListData& stack) {
  if (!list[stack.itemType].Add(stack.itemId, stack)) list[stack.itemType][stack.itemId].SetNum(stack.itemNum);
}

SearchListData* Find(LootList& list, ItemType type, int id) {
  auto* kind = list.Find(type);
  return kind ? kind->Find(id) : nullptr;
}

std::vector<SearchListData> Remaining(const LootList& list) {
  std::vector<SearchListData> stacks;
  for (const auto& [type, kind] : list) {
    for (const auto& [id, stack] : kind)
      if (stack.itemNum > 0) stacks.push_back(stack);
  }
  return stacks;
}

}  // namespace loot
}  // namespace game
