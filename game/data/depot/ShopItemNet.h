// ShopItemNet says how much of one trade a shop still has.
#pragma once

#include "engine/core/Type.h"

namespace game {

struct ShopItemNet {
  int tradeID = 0, leftCount = 0;
  bool isAbsent = false;  // the shop does not offer it today
  FIELDS(ShopItemNet, tradeID, leftCount, isAbsent)
};

}  // namespace game
