// These functions find what the player aims at with the mouse. Seen from above, a body hides the ground behind it. So a
// pointer on a foe's chest means that foe; the ground under the pointer would lie behind it, and the attack would miss.
#pragma once

#include "game/Common.h"

namespace game {

// DoesMouseAim says whether the mouse aims, even if it lies still. It does not on a phone. After Tab or an attack by
// key it does not until the mouse is used again; until then attacks find their own target.
bool DoesMouseAim();
void NoteAimingDevice();  // call it once a frame, for DoesMouseAim

// GroundUnder returns the place on the ground that the main camera shows at this point of the screen.
Vec3 GroundUnder(Vec2 onScreen, float height = 0);

// WayAsSeen returns the direction on the ground from one place to another, as the main camera sees it: x to the right,
// y away from the camera.
Vec2 WayAsSeen(Vec3 from, Vec3 to);

// WayToPointer returns the direction, as WayAsSeen does, from a figure to the first of `bodies` that the pointer rests
// on, or else to the ground under the pointer.
Vec2 WayToPointer(Vec3 from, const std::vector<Vec3>& bodies);

}  // namespace game
