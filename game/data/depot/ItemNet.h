// A stack of items as it travels to and from the server.
#pragma once

#include "engine/core/Type.h"

namespace game {

struct ItemNet {
  int itemType = 0, itemID = 0;
  int count = 0;  // the new total; only under "delta" a gain
  FIELDS(ItemNet, itemType, itemID, count)
};

}  // namespace game
