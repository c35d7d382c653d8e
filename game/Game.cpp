#include "game/Game.h"

#include "game/Common.h"

namespace game {

void RegisterGameTypes([[maybe_unused]] TypeTable& types) {}

}  // namespace game
