// Which of the open windows lies in front. A window is its frame: the theme's Frame carries a WindowFrame, and so does
// the template of whatever else is left by Escape.
#pragma once

#include "game/Common.h"

namespace engine::ui {
class WindowFrame;
}  // namespace engine::ui

namespace game {

class UIPanel;

namespace kit {

// Where it is drawn: the order of its layer, then its places among its siblings from the top down.
std::vector<int> HeightOf(const Object& object);

// Whether it is drawn over the other.
bool LiesAbove(const Object& window, const Object& other);

// From the top down.
std::vector<Ref<ui::WindowFrame>> OpenFrames();

// None for a window that a script has opened.
const UIPanel* WindowOf(const ui::WindowFrame& frame);

// The open window that lies above all others, or none. A script's windows do not count.
const UIPanel* WindowInFrontOfAllBut(const UIPanel& own);

// For what the player must not miss: leaves all windows of the Normal layer that can be left, from the top down. The
// other leaves the settings, questions and a script's windows as well.
void LeaveWindows();
void LeaveEveryWindow();

}  // namespace kit
}  // namespace game
