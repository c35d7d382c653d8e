// What marks a building as a target for the night's monsters, and the two that are attacked in a shape of their own.
// Nothing attacks yet.
#pragma once

#include "game/Common.h"

namespace game {

struct BuildingUnit : Component {
  FIELDS(BuildingUnit)
};

struct SignalTowerAttackpoint : Component {
  FIELDS(SignalTowerAttackpoint)
};

struct DefenseDoorAttackPoint : Component {
  FIELDS(DefenseDoorAttackPoint)
};

}  // namespace game
