// Where a building may stand on the motel's grid.
#pragma once

#include "game/data/rules/Ground.h"
#include "services/motel/Player.h"

namespace services {

using game::rules::Area;

Area Footprint(const Player& player, const Building& building);
// Fits is true inside the build space, on neither scenery nor another building, and on purified land if the building's
// type needs that.
bool Fits(const Player& player, const Building& building);

}  // namespace services
