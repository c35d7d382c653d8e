// Runs a Lua file from outside the game, for trying things and for whole-story tests (./play --run FILE).
#pragma once

#include <string>

#include "engine/scene/Routine.h"

namespace game::scriptframe {

// The file runs once the game's scripts have started, as a routine that may wait. If it fails, or cannot start, the run
// ends with exit code 1; otherwise the game goes on unless the script quits it.
engine::RoutineHandle RunStory(const std::string& file);

}  // namespace game::scriptframe
