// LoadBoot decides what of the hero's bag goes into the car's boot.
#pragma once

#include <vector>

#include "engine/core/FunctionRef.h"
#include "game/data/tables/rows/Item_Fix.h"

namespace game::rules {

// LoadBoot takes out of the bag what fits into a boot that has room for `grams`, and returns it. The rarest goes first,
// and among equally rare things what is worth most for its weight. What is in the boot already stays there.
std::vector<ItemInfo> LoadBoot(std::vector<ItemInfo>& bag, int64_t grams,
                               engine::FunctionRef<const Item_Fix*(const ItemInfo&)> rowOf);

}  // namespace game::rules
