// GameSystems holds all systems of a battle, in the order in which they run. Each is reactive, so one run is a
// prediction if the local player has a new command, and a tick of the truth if a frame has come.
#pragma once

#include "engine/entity/Systems.h"

namespace game {

struct Contexts;

class GameSystems : public engine::Feature {
 public:
  explicit GameSystems(Contexts& contexts);
};

}  // namespace game
