// Marks the motel's dog, and knows whether the old man stands by it.
#pragma once

#include "game/Common.h"

namespace game {

struct DogMoveAI : Component {
  bool isBesideOldMan = false;
  bool isBesideOldManIsChanged = false;
  FIELDS(DogMoveAI, isBesideOldMan, isBesideOldManIsChanged)
};

}  // namespace game
