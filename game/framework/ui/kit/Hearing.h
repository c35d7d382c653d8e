// Who hears the keys. It is decided once a frame, before anybody asks for one: the window in front, and beside it the
// game, unless something covers that (`ui::Cover`).
#pragma once

#include "game/Common.h"

namespace engine::ui {
class Cover;
class WindowFrame;
}  // namespace engine::ui

namespace game {

class UIPanel;

namespace kit {

void DecideWhoHearsKeys();

bool GameHearsKeys();
bool HearsKeys(const UIPanel& cover);  // true for the one that covers the game
bool MenuMayCome();                    // the pause menu; not over a window that wants an answer, nor a black screen

const ui::Cover* HighestCover();  // none if the game hears the keys
bool LiesUnderCover(const Object& object);

// The windows whose keys are heard, from the top down. Only one is in front of a cover. Beside the game several may lie
// open, and each has its own keys.
std::vector<ui::WindowFrame*> Listeners();

// The window, or the cover, within which Tab and the arrows go about; none on the main screen.
Object* WindowForKeys();

}  // namespace kit
}  // namespace game
