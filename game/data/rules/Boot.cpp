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

  // Rare things come first: a can of petrol before iron, whose weight is worth as much.
  auto Rank() const { return std::pair(row->itemQuality, double(row->ScoreValue) / Weight()); }
  int Weight() const { return std::max(1, row->itemWeight); }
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
  std::ranges::stable_sort(claims, std::greater(), &Claim::Rank);
  BootLoad load;
  for (const Claim& claim : claims) {
    const ItemInfo& stack = claim.stack;
    ItemInfo fits = stack;
    fits.itemCount = int(std::clamp<int64_t>(grams / claim.Weight(), 0, stack.itemCount));
    if (!claim.isInTheBoot && allows) fits.itemCount = allows(fits);
    grams -= int64_t{fits.itemCount} * claim.Weight();
    Note(load.moved, stack, claim.isInTheBoot ? fits.itemCount - stack.itemCount : fits.itemCount);
    Note(load.left, stack, stack.itemCount - fits.itemCount);
  }
  return load;
}

}  // namespace game::rules
