// The map of a house, drawn from its plan.
#pragma once

#include "game/offline/Names.h"

namespace game::offline {

// It stays inactive until the house window shows it.
HouseMapData& DrawHouse(const std::string& planName, Object& parent);

}  // namespace game::offline
