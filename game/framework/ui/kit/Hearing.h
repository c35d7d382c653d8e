// Who hears the keys: the window in front, and the game beside it, unless something covers the game (`ui::Cover`). This
// is decided once a frame, before any code asks for a key.
#pragma once

#include "game/Common.h"

namespace engine::ui {
class Cover;
class WindowFrame;
}  // namespace engine::ui

namespace game {

class UIPanel;

namespace kit {

void RouteKeys();

bool GameHearsKeys();
bool HearsKeys(const UIPanel& cover);  // true for the window that covers the game
bool MenuMayCome();  // the pause menu may not open over a window that wants an answer, nor over a black screen

const ui::Cover* HighestCover();  // null if the game hears the keys
bool LiesUnderCover(const Object& object);

// Listeners returns the windows that hear the keys, the topmost first. Above a cover that is only one. Beside the game
// several may be open, and each has its own keys.
std::vector<ui::WindowFrame*> Listeners();

// WindowForKeys returns the window, or the cover, within which Tab and the arrows move; null on the main screen.
Object* WindowForKeys();

}  // namespace kit
}  // namespace game
