// RolePickItemData is what the notice of a gained item or arm shows.
#pragma once

#include "game/Common.h"
#include "game/data/tables/rows/ItemType.h"

namespace game {

struct RolePickItemData {
  std::string name{};
  int num = 0, quality = 0;
  bool isEquip = false, isFromDog = false;
  FIELDS(RolePickItemData, name, num, quality, isEquip, isFromDog)
};

// TellOfGain shows the notice of a gain in the motel.
void TellOfGain(const ItemInfo& gain, bool isFromDog = false);

// GainsMeanwhile keeps what the player gained in the motel while the motel was not shown, with one entry for each kind
// of thing. It is PerWorld; the notices come when the motel is shown again, but not to another player.
struct GainsMeanwhile {
  std::string player{};  // LoginInfo::UserID
  std::vector<ItemInfo> gains{}, fromDog{};
};

}  // namespace game
