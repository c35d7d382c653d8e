// ProposePlace puts a new building where it first appears: at `node` if it fits there, otherwise on the nearest place
// where it does. The player may then move it to any other free place.
#pragma once

#include <vector>

#include "engine/core/Int2.h"

namespace game {

class BuildCell;
class BuildSceneMap;

// PlacesWithRoom are those where the building fits, turned by so many quarters, and leaves guests' cars their way.
std::vector<engine::Int2> PlacesWithRoom(const BuildSceneMap& map, const BuildCell& cell, int turns);

void ProposePlace(const BuildSceneMap& map, BuildCell& cell, engine::Int2 node);

}  // namespace game
