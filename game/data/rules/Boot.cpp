#include "game/data/rules/Boot.h"

#include <algorithm>
#include <climits>
#include <map>

namespace game::rules {
namespace {

using RowOf = engine::FunctionRef<const Item_Fix*(const ItemInfo&)>;

struct Claim {
  ItemInfo stack{};
  const Item_Fix* row = nullptr;
  bool isInTheBoot = false;
};

void AddClaims(std::vector<Claim>& claims, const std::vector<ItemInfo>& stacks, RowOf rowOf, bool isInTheBoot) {
  std::map<std::pair<ItemType, int>, int64_t> counts;
  for (const ItemInfo& stack : stacks)
    if (stack.itemCount > 0) counts[{stack.itemType, stack.itemID}] += stack.itemCount;
  for (const auto& [kind, count] : counts) {
    const ItemInfo stack{kind.first, kind.second, int(std::min<int64_t>(count, INT_MAX))};
    if (const Item_Fix* row = rowOf(stack)) claims.push_back({stack, row, isInTheBoot});
  }
}

void Note(std::vector<ItemInfo>& stacks, ItemInfo stack, int count) {
  if (count == 0) return;
  stack.itemCount = 0;
  const auto isIt = [&](const ItemInfo& known) {
    return known.itemType == stack.itemType && known.itemID == stack.itemID;
  };
  const auto known = std::ranges::find_if(stacks, isIt);
  (known == stacks.end() ? stacks.emplace_back(stack) : *known).itemCount += count;
}

}  // namespace

BootLoad LoadBoot(const std::vector<ItemInfo>& boot, const std::vector<ItemInfo>& bag, int64_t grams, RowOf rowOf,
                  engine::FunctionRef<int(const ItemInfo&)> allows) {
  std::vector<Claim> claims;
  AddClaims(claims, boot, rowOf, true);
  AddClaims(claims, bag, rowOf, false);
  std::ranges::stable_sort(claims, std::greater(), [](const Claim& claim) { return claim.row->itemQuality; });
  BootLoad load;
  for (const auto& [stack, row, isInTheBoot] : claims) {
    const int weight = std::max(1, row->itemWeight);
    ItemInfo fits = stack;
    fits.itemCount = int(std::clamp<int64_t>(grams / weight, 0, stack.itemCount));
    if (!isInTheBoot && allows) fits.itemCount = allows(fits);
    grams -= int64_t{fits.itemCount} * weight;
    Note(load.moved, stack, isInTheBoot ? fits.itemCount - stack.itemCount : fits.itemCount);
    Note(load.left, stack, stack.itemCount - fits.itemCount);
  }
  return load;
}

}  // namespace game::rules
