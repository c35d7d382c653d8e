// For whoever plays without a mouse: a frame that Tab and the arrows take from button to button. What it lies on
// answers Enter. It stays within the window in front, and is back where it was once that has closed.
#pragma once

#include "game/Common.h"

namespace game::kit {

// The next or the last one that can be pressed, in the order of the template. The first press shows the frame.
bool StepFocus(bool backwards);

// The nearest one on that side, also if it only has a tooltip; to the sides, a slider moves instead. False while the
// frame is not seen.
bool MoveFocus(Vec2 way);

bool PressFocus(const std::string& keyCaption);  // what needs a second press asks for that key again
bool LeaveFocus();                               // on the main screen: hides the frame

// Another key has been pressed. Beside the game he walks; in a window he steers or types a number, and Enter means the
// amber button again.
void LoosenFocus();

const Object* Focus();  // what the frame lies on, or none
bool IsWithoutMouse();  // since he has pressed Tab, until the mouse is touched

// Once a frame, before the keys are heard: the frame follows what it lies on, and goes to the nearest neighbour of what
// is gone. The mouse and fingers hide it.
void KeepFocus();

}  // namespace game::kit
