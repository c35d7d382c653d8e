// The ways out of the game.
#pragma once

namespace game {

// AskToQuit is for the menu. It says what quitting would cost, and quits if the player agrees.
void AskToQuit();

// QuitByTheCross is for the cross of the desktop's window. It asks only if something would be lost, and only once.
void QuitByTheCross();

}  // namespace game
