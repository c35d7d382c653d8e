#include "game/data/rules/Boot.h"

#include <algorithm>
#include <climits>
#include <map>

namespace game::rules {
namespace {

struct Claim {
  ItemInfo stack{};
  const Item_Fix* row = nullptr;
};

std::vector<Claim> BestFirst(const std::vector<ItemInfo>& bag,
                             engine::FunctionRef<const Item_Fix*(const ItemInfo&)> rowOf) {
  std::map<std::pair<ItemType, int>, int64_t> counts;
  for (const ItemInfo& stack : bag)
    if (stack.itemCount > 0) counts[{stack.itemType, stack.itemID}] += stack.itemCount;
  std::vector<Claim> claims;
  for (const auto& [kind, count] : counts) {
    const ItemInfo stack{kind.first, kind.second, int(std::min<int64_t>(count, INT_MAX))};
    if (const Item_Fix* row = rowOf(stack)) claims.push_back({stack, row});
  }
  std::ranges::stable_sort(claims, std::greater(), [](const Claim& claim) { return claim.row->itemQuality; });
  return claims;
}

}  // namespace

BootLoad LoadBoot(const std::vector<ItemInfo>& bag, int64_t grams,
                  engine::FunctionRef<const Item_Fix*(const ItemInfo&)> rowOf,
                  engine::FunctionRef<int(const ItemInfo&)> allows) {
  BootLoad load;
  for (const auto& [stack, row] : BestFirst(bag, rowOf)) {
    const int weight = std::max(1, row->itemWeight);
    ItemInfo fits = stack;
    fits.itemCount = int(std::clamp<int64_t>(grams / weight, 0, stack.itemCount));
    if (allows) fits.itemCount = allows(fits);
    grams -= int64_t{fits.itemCount} * weight;
    if (fits.itemCount > 0) load.loaded.push_back(fits);
    if (fits.itemCount < stack.itemCount)
      load.left.push_back({stack.itemType, stack.itemID, stack.itemCount - fits.itemCount});
  }
  return load;
}

}  // namespace game::rules
