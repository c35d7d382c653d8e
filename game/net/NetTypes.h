// Makes the clients, the session and the requests known to scripts.
#pragma once

#include "game/Common.h"

namespace game {

void RegisterNetTypes(TypeTable& types);

}  // namespace game
