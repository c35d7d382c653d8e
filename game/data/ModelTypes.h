// Makes the player's model, its records and the device's settings known to scripts.
#pragma once

#include "game/Common.h"

namespace game {

void RegisterModelTypes(TypeTable& types);

}  // namespace game
