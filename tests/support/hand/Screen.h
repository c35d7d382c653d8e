// What a player reads on the screen, and where.
#pragma once

#include <string>
#include <vector>

#include "engine/ui/Geometry.h"

namespace game {

// From the top down: "640,360  [Go]" is a button, "(Go)" one that is locked. Places are pixels from the upper left
// corner, as in a picture.
std::vector<std::string> ReadScreen();

engine::Vec2 FromPicture(float x, float y);

}  // namespace game
