// How much of one trade a shop still has.
#pragma once

#include "engine/core/Type.h"

namespace game {

struct ShopItemNet {
  int tradeID = 0, leftCount = 0;
  bool isAbsent = false;  // it did not come in today
  FIELDS(ShopItemNet, tradeID, leftCount, isAbsent)
};

}  // namespace game
