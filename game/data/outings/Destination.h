// Destination is the name and the picture of a scene that the player goes to. Both are empty for a scene that is no
// place, such as the sign-in.
#pragma once

#include "game/core/GameSceneID.h"
#include "game/data/tables/rows/Outings.h"

namespace game {

struct Destination {
  std::string name{}, picture{};

  static Destination Of(GameSceneID scene);
};

// MissionTo returns the row of the mission that leads to the scene, or null.
const MarchMissionFix* MissionTo(GameSceneID scene);

}  // namespace game
