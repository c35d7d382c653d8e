// Whether a window has the player's whole attention.
#pragma once

namespace game {

class UIPanel;

namespace kit {

// The topmost window above the Fixed layer that takes every click, as one with a shade does; or none.
const UIPanel* CoveringWindow();

// Presses the crosses of such windows, from the top down to one that has none.
void CloseCoveringWindows();

}  // namespace kit
}  // namespace game
