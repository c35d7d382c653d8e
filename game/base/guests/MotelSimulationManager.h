// The motel's guests will be run from here, on the scene's own object. None come yet.
#pragma once

#include "game/Common.h"

namespace game {

struct MotelSimulationManager : Component {
  FIELDS(MotelSimulationManager)
};

}  // namespace game
