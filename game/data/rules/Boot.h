// LoadBoot decides what of the hero's bag goes into the car's boot.
#pragma once

#include <vector>

#include "engine/core/FunctionRef.h"
#include "game/data/tables/rows/Item_Fix.h"

namespace game::rules {

struct BootLoad {
  std::vector<ItemInfo> moved{};  // into the boot, and with a count below 0 out of it
  std::vector<ItemInfo> left{};   // what stays behind, of boot and bag together
};

// LoadBoot sorts boot and bag together. The rarest is loaded first, as far as the boot carries `grams`; among equally
// rare things what is worth most for its weight, and then what is already in the boot. For callers with further limits
// than the weight, `allows` says how many of a stack from the bag may go in.
BootLoad LoadBoot(const std::vector<ItemInfo>& boot, const std::vector<ItemInfo>& bag, int64_t grams,
                  engine::FunctionRef<const Item_Fix*(const ItemInfo&)> rowOf,
                  engine::FunctionRef<int(const ItemInfo&)> allows = {});

}  // namespace game::rules
