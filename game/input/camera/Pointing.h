// What the player means with the mouse. Seen from above, a body hides the ground behind it: who points at a foe's chest
// would otherwise strike past one who stands close.
#pragma once

#include "game/Common.h"

namespace game {

// Whether the mouse aims, even if it lies still. It does not on a phone, nor after Tab or a blow by a key until it is
// touched again: then the blow finds its own way.
bool DoesMouseAim();
void NoteWhoAims();  // once a frame

// The place on the ground that the main camera shows there.
Vec3 GroundUnder(Vec2 onScreen, float height = 0);

// The way on the ground from one place to another, as the main camera sees it: x to the right, y away from it.
Vec2 WayAsSeen(Vec3 from, Vec3 to);

// That from a figure to where the pointer rests on the ground, or to the first of these bodies that it rests on.
Vec2 WayToPointer(Vec3 from, const std::vector<Vec3>& bodies);

}  // namespace game
