// What the notice of a gained item or arm shows.
#pragma once

#include "game/Common.h"
#include "game/data/tables/rows/ItemType.h"

namespace game {

struct RolePickItemData {
  std::string name{};
  int num = 0, quality = 0;
  bool isEquip = false;
  FIELDS(RolePickItemData, name, num, quality, isEquip)
};

// What was gained while nobody was at home to see it, as with the haul of an outing. PerWorld; the motel tells it.
struct GainsOnTheWay {
  std::vector<ItemInfo> untold{};  // one entry for each kind of thing
};

}  // namespace game
