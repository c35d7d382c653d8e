// The order in which a hero crosses the islands.
#pragma once

#include <string>
#include <vector>

namespace game {

// The line begins with "Enter", then come one or two easy islands and as many hard ones. In half of all lines "Center"
// follows. Then come hard and easy ones again, and "Exit". No island comes twice, so both lists need four.
std::vector<std::string> DrawLineOfIslands(std::vector<std::string> easy, std::vector<std::string> hard);

}  // namespace game
