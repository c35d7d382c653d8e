// What the loadout window is opened for before a portal match: the payload of EquipArmUI::Show.
#pragma once

#include "game/Common.h"
#include "game/data/tables/rows/ArmTypes.h"

namespace game {

struct ToPvPData {
  int roleId = 0, missionId = 0, playerCount = 0;
  Dictionary<WeaponFactoryItemType, std::string> arms{};  // GUIDs; what he wears already
  FIELDS(ToPvPData, roleId, missionId, playerCount, arms)
};

}  // namespace game
