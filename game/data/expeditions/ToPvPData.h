// What the loadout window is opened for before a portal match: the payload of EquipArmUI::Show.
#pragma once

#include "game/Common.h"

namespace game {

struct ToPvPData {
  int roleId = 0, missionId = 0, playerCount = 0;
  FIELDS(ToPvPData, roleId, missionId, playerCount)
};

}  // namespace game
