// How far a facility has been strengthened, as the rules ask for it.
#pragma once

#include "game/data/buildings/BuildingNet.h"
#include "game/data/rules/Strength.h"

namespace game {

rules::Strength StrengthOf(const BuildingNet& facility);
// CanBeStrengthenedToday says whether at least one more step can be made today, if necessary after the grade has been
// raised.
bool CanBeStrengthenedToday(const BuildingNet& building);

}  // namespace game
