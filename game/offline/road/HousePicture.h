// DrawHouse draws the map of a house from its plan.
#pragma once

#include "game/offline/Names.h"

namespace game::offline {

// The map stays inactive until the house window shows it.
HouseMapData& DrawHouse(const std::string& planName, Object& parent);

}  // namespace game::offline
