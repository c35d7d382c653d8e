// The weapons and the gear that a player owns.
#pragma once

#include "game/data/tables/rows/ArmTypes.h"
#include "services/motel/Player.h"

namespace services {

// As the game reads it under "weapons".
struct OwnedArm {
  std::string weaponGUID{};
  int weaponID = 0, weaponType = 0, quality = 0;
  int leftTime = 0;  // durability
  int value1Percent = 0, value2Percent = 0, value3Percent = 0;
  FIELDS(OwnedArm, weaponGUID, weaponID, weaponType, quality, leftTime, value1Percent, value2Percent, value3Percent)
};

struct Armoury {
  std::vector<OwnedArm> arms{};
  FIELDS(Armoury, arms)
};

// Rolls its abilities. The caller tells the game of it.
const OwnedArm& GiveArm(Player& player, game::ArmWeaponType type, int armID, game::ArmRareType rarity);

}  // namespace services
