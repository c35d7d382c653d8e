// TellAtHome is for news that come during a sign-in or an outing, and that the player must not miss.
#pragma once

#include <string>

namespace game {

// TellAtHome opens a box with `words` as soon as the motel's own screen is up. The receipt for `news` is sent once the
// player has closed the box.
void TellAtHome(const std::string& words, const std::string& news = "");

// kOnlyThatItHasEnded marks a box that only says that something has ended (UIPanel::IsAbout). News about the result
// replace such a box.
inline constexpr const char* kOnlyThatItHasEnded = "an end";

}  // namespace game
