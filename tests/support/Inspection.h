// Inspect looks a window over for faults that a player would notice.
#pragma once

#include <string>
#include <vector>

#include "game/Common.h"

namespace game {

// Inspect returns a line for each text that is cut, breaks inside a word, leaves its plate or the screen, lies over
// another or under a button, still holds a "{0}" or a "*n", or is English in a Chinese window; and for each control
// that no click can reach, or that does nothing.
std::vector<std::string> Inspect(Object& window, bool chinese);

}  // namespace game
