// What the car's boot takes of a bag.
#pragma once

#include <vector>

#include "engine/core/FunctionRef.h"
#include "game/data/tables/rows/Item_Fix.h"

namespace game::rules {

struct BootLoad {
  std::vector<ItemInfo> loaded{}, left{};  // each kind once, the best first
};

// The best is loaded first, as far as the grams that the boot still takes allow. Whoever knows more than its weight
// says with `allows` how many of a stack may go in.
BootLoad LoadBoot(const std::vector<ItemInfo>& bag, int64_t grams,
                  engine::FunctionRef<const Item_Fix*(const ItemInfo&)> rowOf,
                  engine::FunctionRef<int(const ItemInfo&)> allows = {});

}  // namespace game::rules
