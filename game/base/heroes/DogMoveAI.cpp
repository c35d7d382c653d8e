#include "game/base/heroes/DogMoveAI.h"

namespace game {

TYPES(DogMoveAI);

}  // namespace game
