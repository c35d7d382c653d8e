// What Stock::SetAside keeps for orders that have not been answered yet.
#pragma once

#include <memory>
#include <vector>

#include "game/data/tables/rows/ItemType.h"

namespace game {

// The prices that players have been told, each until its order is through.
std::vector<std::weak_ptr<const std::vector<ItemInfo>>> PricesSetAside();

}  // namespace game
