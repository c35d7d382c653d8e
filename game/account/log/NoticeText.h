// Words a notice: the pattern of its kind, filled from the notice's numbers.
#pragma once

#include "game/data/social/MessageCenterInfo.h"

namespace game {

struct NoticeText {
  std::string day{};  // "Day 3", or empty
  std::string body{};
  bool isHomecoming = false;  // of a match or a trip: the motel tells of it again when the player is back in it
};

// Throws if the notice is malformed, or names what the tables do not know.
NoticeText WordNotice(const MessageCenterNet& notice);

}  // namespace game
