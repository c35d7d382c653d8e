// Lists the texts that a player can read on the screen, and their places.
#pragma once

#include <string>
#include <vector>

#include "engine/ui/Geometry.h"

namespace game {

// ReadScreen lists from the top down: "640,360  [Go]" is a button, "(Go)" a locked one. Places are pixels from the
// upper left corner, as in a picture.
std::vector<std::string> ReadScreen();

engine::Vec2 FromPicture(float x, float y);

}  // namespace game
