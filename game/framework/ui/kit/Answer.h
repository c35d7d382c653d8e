// What keys press in the window in front: Escape leaves it, Enter answers it, and digits are typed on its keypad.
#pragma once

#include "game/Common.h"

namespace engine::ui {
class Button;
}  // namespace engine::ui

namespace game::kit {

// What Escape does first of all. False if there is no open window, or if the one in front cannot be left.
bool LeaveFrontWindow();

// What Enter, Space and the key that takes offers do first of all: they press the amber button in front, or the red one
// if it has no amber one. What spends or cannot be undone is marked with "Enter again", and pressed the next time.
// False if there is none. The key for offers answers only what covers the game, and what it has opened itself.
struct YesKey {
  std::string caption{};
  bool takesOffers = false;
};
bool AnswerFrontWindow(const YesKey& key);
const Object* FrontAnswer();                                         // what Enter would press now, or none
void PressByKey(ui::Button& button, const std::string& keyCaption);  // the same for any other button
bool AsksAgain();                                                    // a button waits for its key to be pressed again
void ForgetMark();                                                   // something else has been pressed
void CheckMark();                                                    // once a frame: that button may have gone

// What digits do first of all: they press those on the keypad of the window in front, its `Digits_n`. False if it has
// none.
bool TypeInFrontWindow(int digit);

}  // namespace game::kit
