// The order in which the islands of one run are crossed.
#pragma once

#include <string>
#include <vector>

namespace game {

// "Enter", one or two easy islands, as many hard ones, in half of all runs "Center", then hard and easy ones again, and
// "Exit". None comes twice; both lists need four.
std::vector<std::string> DrawLineOfIslands(std::vector<std::string> easy, std::vector<std::string> hard);

}  // namespace game
