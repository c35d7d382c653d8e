// Whether a window has the player's whole attention.
#pragma once

namespace game {

class UIPanel;

namespace kit {

// The topmost window above the Fixed layer that takes every click, as one with a shade does; or none.
const UIPanel* CoveringWindow();

}  // namespace kit
}  // namespace game
