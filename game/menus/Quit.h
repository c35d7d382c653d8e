// The ways out of the game.
#pragma once

namespace game {

// Quits from the menu: asks first, and says what quitting would cost.
void AskToQuit();

// Quits by the cross of the desktop's window: asks only if something would be lost, and only once.
void QuitByTheCross();

}  // namespace game
