// PricesSetAside shows what Stock::SetAside keeps for orders that have not been answered yet.
#pragma once

#include <memory>
#include <vector>

#include "game/data/tables/rows/ItemType.h"

namespace game {

// PricesSetAside returns the prices that the player has been told. Each expires when its order has been answered.
std::vector<std::weak_ptr<const std::vector<ItemInfo>>> PricesSetAside();

}  // namespace game
