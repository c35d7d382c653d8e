// How far a facility has been strengthened, as the rules ask for it.
#pragma once

#include "game/data/buildings/BuildingNet.h"
#include "game/data/rules/Strength.h"

namespace game {

rules::Strength StrengthOf(const BuildingNet& facility);
// At least one more step can be made today, if need be after its grade has been raised.
bool CanBeStrengthenedToday(const BuildingNet& building);

}  // namespace game
