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

// What was gained in the motel while nobody was there to see it. PerWorld; it is told at home. One entry for each kind
// of thing.
struct GainsMeanwhile {
  std::vector<ItemInfo> gains{};
};

// What an outing has brought home.
struct Haul {
  std::string news{};  // that it is told by
  std::vector<ItemInfo> items{};
  FIELDS(Haul, news, items)
};

}  // namespace game
