// ReceivedItems is a part of the list in the window GetItem: what one hero has brought home, or a script gives.
#pragma once

#include "game/Common.h"
#include "game/data/tables/rows/ItemType.h"
#include "game/framework/MessageIds.h"

namespace game {

// ReceivedList::Add opens the window, or adds to what it lists already. Send it when the list's turn has come.
MESSAGE_GROUP(ReceivedList, 40550, 40552, Add)

struct ReceivedItems {
  std::vector<ItemInfo> items{};
  std::string remark{};  // how the outing ended, and what has worn out
  bool isGift = false;   // a script gives it; no outing has brought it
  FIELDS(ReceivedItems, items, remark, isGift)
};

}  // namespace game
