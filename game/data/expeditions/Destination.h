// What one calls a scene that one goes to, and its picture. Both are empty for what is no place, as the sign-in.
#pragma once

#include "game/core/GameSceneID.h"
#include "game/data/tables/rows/Expeditions.h"

namespace game {

struct Destination {
  std::string name{}, picture{};

  static Destination Of(GameSceneID scene);
};

// The row of the mission that leads there, or null.
const MarchMissionFix* MissionTo(GameSceneID scene);

}  // namespace game
