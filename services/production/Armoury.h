// Armoury holds the weapons and the gear that a player owns.
#pragma once

#include "game/data/depot/ArmRecords.h"
#include "game/data/tables/rows/Arms.h"
#include "services/motel/Player.h"

namespace services {

using OwnedArm = game::WeaponNet;

struct Armoury {
  std::vector<OwnedArm> arms{};
  FIELDS(Armoury, arms)
};

// ArmRow returns null if there is no such arm.
const game::ArmCommonFix* ArmRow(const Design& design, game::ArmWeaponType type, int armID);

// GiveArm rolls the arm's abilities. The caller tells the game of the arm.
const OwnedArm& GiveArm(Player& player, game::ArmWeaponType type, int armID, game::ArmRareType rarity);

}  // namespace services
