// DrawStop draws all of a stop that cannot be touched or entered: its ground, its woods, its fences, and the models
// that the plan puts down.
#pragma once

#include "engine/render/Scenery.h"
#include "game/offline/road/StopPlan.h"

namespace game::offline {

void DrawStop(const StopPlan& stop, Scenery& scenery);

}  // namespace game::offline
