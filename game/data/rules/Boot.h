// What the car's boot takes of a bag.
#pragma once

#include <vector>

#include "engine/core/FunctionRef.h"
#include "game/data/tables/rows/Item_Fix.h"

namespace game::rules {

struct BootLoad {
  std::vector<ItemInfo> moved{};  // into the boot, and with a count below 0 out of it
  std::vector<ItemInfo> left{};   // of boot and bag together
};

// Boot and bag are sorted together: the best is loaded first, as far as the boot carries `grams`, and among equals what
// is in it already. Whoever knows more than its weight says with `allows` how many of the bag's stack may go in.
BootLoad LoadBoot(const std::vector<ItemInfo>& boot, const std::vector<ItemInfo>& bag, int64_t grams,
                  engine::FunctionRef<const Item_Fix*(const ItemInfo&)> rowOf,
                  engine::FunctionRef<int(const ItemInfo&)> allows = {});

}  // namespace game::rules
