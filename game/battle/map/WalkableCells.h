// WalkableCells turns the cells of a battle map into a WalkMap, for ways that are longer than GetPathList may search.
#pragma once

#include "engine/core/FunctionRef.h"
#include "engine/navigation/WalkMap.h"
#include "game/battle/map/PVPSceneMap.h"

namespace game {

WalkMap WalkableCells(const PVPSceneMap& map, FunctionRef<bool(const GridNodePVP&)> isWalkable);

}  // namespace game
