// Whether a window has the player's whole attention.
#pragma once

namespace game::kit {

// The topmost window above the Fixed layer that takes every click, as one with a shade does, or the screen that hides a
// change of scene; or none.
const Object* CoveringWindow();

}  // namespace game::kit
