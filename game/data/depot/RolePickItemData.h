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

// The notice, as the motel shows it.
void TellOfGain(const ItemInfo& gain);

// What was gained while nobody was at home to see it. PerWorld; the motel tells it. One entry for each kind of thing.
struct GainsOnTheWay {
  std::vector<ItemInfo> haul{};       // of the outing
  std::vector<ItemInfo> meanwhile{};  // in the motel
};

}  // namespace game
