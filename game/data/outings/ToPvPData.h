// ToPvPData opens the loadout window before a match: it is the payload of EquipArmUI::Show.
#pragma once

#include "game/Common.h"
#include "game/data/tables/rows/ArmTypes.h"

namespace game {

struct ToPvPData {
  int roleId = 0, missionId = 0, playerCount = 0;
  Dictionary<WeaponFactoryItemType, std::string> arms{};  // GUIDs of the arms that the hero already wears
  FIELDS(ToPvPData, roleId, missionId, playerCount, arms)
};

}  // namespace game
