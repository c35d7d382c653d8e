// ProposePlace puts a new building where it first appears: on the free place near `node` that disturbs least. The
// player may then move it to any other free place.
#pragma once

#include "engine/core/Int2.h"

namespace game {

class BuildCell;
class BuildSceneMap;

void ProposePlace(const BuildSceneMap& map, BuildCell& cell, engine::Int2 node);

}  // namespace game
