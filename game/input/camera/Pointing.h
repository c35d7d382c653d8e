// What the player means with the mouse. Seen from above, a body hides the ground behind it: who points at a foe's chest
// would otherwise strike past one who stands close.
#pragma once

#include "game/Common.h"

namespace game {

Vec2 OnScreen(Vec3 point);

// The way on the screen from a figure to the pointer, or to the feet of the first of these bodies that it rests on.
Vec2 WayToPointer(Vec3 from, const std::vector<Vec3>& bodies);

}  // namespace game
