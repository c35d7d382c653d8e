// WordNotice puts a notice into words: the pattern of its kind, filled from the notice's numbers.
#pragma once

#include "game/data/social/MessageCenterInfo.h"

namespace game {

struct NoticeText {
  std::string day{};  // "Day 3", or empty
  std::string body{};
  bool isHomecoming = false;  // tells of a return; the motel shows it again when the player is back
};

// WordNotice throws if the notice is malformed, or names something that the tables do not have.
NoticeText WordNotice(const MessageCenterNet& notice);

}  // namespace game
