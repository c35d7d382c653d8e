// Stands in for the analytics service of a released build: it keeps what it is told, and sends nothing anywhere.
#pragma once

#include <string>

namespace game {

// One per world: PerWorld<Analytics>().
struct Analytics {
  std::string appId, channelName;  // set by starting it
  std::string account;
};

}  // namespace game
