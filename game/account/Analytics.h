// Analytics stands in for the analytics service of a released build: it keeps what the game reports, and sends nothing
// anywhere.
#pragma once

#include <string>

namespace game {

// There is one PerWorld<Analytics>().
struct Analytics {
  std::string appId, channelName;  // set when the service is started
  std::string account;
};

}  // namespace game
