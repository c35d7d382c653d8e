#include "game/Game.h"

#include "game/Common.h"

namespace game {

void RegisterGameTypes([[maybe_unused]] TypeTable& types) {}

void Start([[maybe_unused]] const StartOptions& options) {}

}  // namespace game
