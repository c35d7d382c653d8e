// All of a stop that is only looked at: its ground, its woods, its fences and what the plan puts down.
#pragma once

#include "engine/render/Scenery.h"
#include "game/offline/road/StopPlan.h"

namespace game::offline {

void DrawStop(const StopPlan& stop, Scenery& scenery);

}  // namespace game::offline
