// The focus frame, for players without a mouse: Tab and the arrows move it from button to button, and Enter presses the
// widget that it lies on. It stays within the window in front, and returns to its earlier place when that window has
// closed.
#pragma once

#include "game/Common.h"

namespace game::kit {

// StepFocus moves the frame to the next or the previous widget that can be pressed, in the order of the template. The
// first call shows the frame.
bool StepFocus(bool backwards);

// MoveFocus moves the frame to the nearest widget on that side, even if that only has a tooltip. On a slider, left and
// right move the slider instead. It returns false while the frame is not visible.
bool MoveFocus(Vec2 way);

bool PressFocus(const std::string& keyCaption);  // a button that has to be pressed twice asks for that key again
bool LeaveFocus();                               // hides the frame on the main screen

// LoosenFocus is called when another key has been pressed. Beside the game that key is for walking, so the frame is
// hidden. In a window it steers or types a number, and Enter presses the amber button again.
void LoosenFocus();

const Object* Focus();  // the widget that the frame lies on, or null
bool IsWithoutMouse();  // since the player has pressed Tab, until the mouse is used

// KeepFocus runs once a frame, before the keys are heard. The frame follows its widget, and goes to the nearest
// neighbour if the widget is gone. The mouse and fingers hide the frame.
void KeepFocus();

}  // namespace game::kit
