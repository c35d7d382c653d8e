// How much of one trade a shop still has.
#pragma once

#include "engine/core/Type.h"

namespace game {

struct ShopItemNet {
  int tradeID = 0, leftCount = 0;
  FIELDS(ShopItemNet, tradeID, leftCount)
};

}  // namespace game
