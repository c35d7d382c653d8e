// TellAtHome is for news that come during a sign-in or an outing, and that the player must not miss.
#pragma once

#include <functional>
#include <string>

namespace game {

// TellAtHome opens a box with `words` at home, as soon as it is their turn (kit::Arrivals), unless they no longer hold
// by then. The receipt for `news` is sent once the player has closed the box.
void TellAtHome(const std::string& words, const std::string& news = "", std::function<bool()> holds = {});

}  // namespace game
