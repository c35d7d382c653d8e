// Story runs a Lua file from outside the game, for trying things and for whole-story tests (./play --run FILE).
#pragma once

#include <string>

#include "engine/scene/Routine.h"

namespace game::scriptframe {

// RunStory runs the file once the game's scripts have started, as a routine that may wait. If the file fails, or cannot
// start, the game ends with exit code 1; otherwise the game goes on unless the script quits it.
engine::RoutineHandle RunStory(const std::string& file);

}  // namespace game::scriptframe
