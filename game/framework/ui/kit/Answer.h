// What keys do in the window in front: Escape leaves it, Enter answers it, and digits are typed on its keypad.
#pragma once

#include "game/Common.h"

namespace engine::ui {
class Button;
}  // namespace engine::ui

namespace game::kit {

// LeaveFrontWindow is what Escape tries first. It returns false if there is no open window, or if the one in front
// cannot be left.
bool LeaveFrontWindow();

// AnswerFrontWindow is what Enter, Space and the key that takes offers try first. It presses the amber button in front,
// or the red one if there is no amber one. A button that spends something or cannot be undone is first marked with
// "Press Enter again", and pressed the next time. The function returns false if there is no such button. The key that
// takes offers only answers windows that cover the game, and those that it has opened itself.
struct YesKey {
  std::string caption{};
  bool takesOffers = false;
};
bool AnswerFrontWindow(const YesKey& key);
const Object* FrontAnswer();                                         // the button that Enter would press now, or null
void PressByKey(ui::Button& button, const std::string& keyCaption);  // does the same with another button
bool AsksAgain();                                                    // a button waits for its key to be pressed again
void ForgetMark();                                                   // call it when something else has been pressed
void CheckMark();  // once a frame, because the marked button may be gone

// TypeInFrontWindow is what digits try first. It presses the digit on the keypad of the window in front, its
// `Digits_n`. It returns false if there is none.
bool TypeInFrontWindow(int digit);

}  // namespace game::kit
