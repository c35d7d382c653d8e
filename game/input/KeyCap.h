#pragma once

#include "game/framework/ui/kit/Node.h"
#include "game/input/KeyBindings.h"

namespace game {

// Writes the key of that button on a cap, which phones do not show.
void ShowKeyCap(kit::Node cap, KeyBtn button);

}  // namespace game
