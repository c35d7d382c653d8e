#include "game/data/rules/Boot.h"

#include <algorithm>

namespace game::rules {

std::vector<ItemInfo> LoadBoot(std::vector<ItemInfo>& bag, int64_t grams,
                               engine::FunctionRef<const Item_Fix*(const ItemInfo&)> rowOf) {
  const auto weightOf = [&](const ItemInfo& stack) { return std::max(1, rowOf(stack)->itemWeight); };
  const auto rankOf = [&](const ItemInfo& stack) {
    const Item_Fix& row = *rowOf(stack);
    return std::pair(row.itemQuality, double(row.ScoreValue) / weightOf(stack));
  };
  std::erase_if(bag, [&](const ItemInfo& stack) { return !rowOf(stack); });
  std::ranges::stable_sort(bag, std::greater(), rankOf);
  std::vector<ItemInfo> loaded;
  for (ItemInfo& stack : bag) {
    const int count = int(std::clamp<int64_t>(grams / weightOf(stack), 0, stack.itemCount));
    if (count == 0) continue;
    loaded.push_back({stack.itemType, stack.itemID, count});
    grams -= int64_t{count} * weightOf(stack);
    stack.itemCount -= count;
  }
  std::erase_if(bag, [](const ItemInfo& stack) { return stack.itemCount == 0; });
  return loaded;
}

}  // namespace game::rules
