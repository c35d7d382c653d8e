// Which of the open windows lies in front. A window counts if it has a WindowFrame: the theme's Frame has one, and so
// has the template of everything else that Escape leaves.
#pragma once

#include "game/Common.h"

namespace engine::ui {
class WindowFrame;
}  // namespace engine::ui

namespace game {

class UIPanel;

namespace kit {

// HeightOf says where an object is drawn: the order of its layer, then its places among its siblings, from the top of
// the hierarchy down.
std::vector<int> HeightOf(const Object& object);

// LiesAbove says whether `window` is drawn over `other`.
bool LiesAbove(const Object& window, const Object& other);

// OpenFrames returns the frames of all open windows, the topmost first.
std::vector<Ref<ui::WindowFrame>> OpenFrames();

// WindowOf returns null for a window that a script has opened.
const UIPanel* WindowOf(const ui::WindowFrame& frame);

// WindowInFrontOfAllBut returns the topmost open window other than `own`, or null. Windows of scripts do not count.
const UIPanel* WindowInFrontOfAllBut(const UIPanel& own);

// LeaveWindows leaves all windows below the Overlay layer that can be left, the topmost first, before something that
// the player must not miss. LeaveEveryWindow also leaves the settings, questions and windows of scripts.
void LeaveWindows();
void LeaveEveryWindow();

}  // namespace kit
}  // namespace game
