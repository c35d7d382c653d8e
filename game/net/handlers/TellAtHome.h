// For news that come during a sign-in or an outing, and that the player must not miss.
#pragma once

#include <string>

namespace game {

// Opens the box as soon as the motel's own screen is up. The receipt for the news that it is about goes once it is
// read.
void TellAtHome(const std::string& words, const std::string& news = "");

// What a box is about that only says that something has ended. News of what has become of it take its place.
inline constexpr const char* kOnlyThatItHasEnded = "an end";

}  // namespace game
