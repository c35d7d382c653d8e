// For news that come during a sign-in or an outing, and that the player must not miss.
#pragma once

#include <string>

namespace game {

// Opens the box as soon as the motel's own screen is up.
void TellAtHome(const std::string& words);

}  // namespace game
