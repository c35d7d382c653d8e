// The ways out of the game.
#pragma once

namespace game {

// The menu's: whoever quits is asked first, and told what it costs him.
void AskToQuit();

// The cross of the desktop's window: asks only where something would be lost, and only once.
void QuitByTheCross();

}  // namespace game
