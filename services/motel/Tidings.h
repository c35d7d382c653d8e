// Tidings are what the services themselves have to tell the player, in a box that the player must close.
#pragma once

#include "services/motel/Player.h"

namespace services {

inline constexpr int kGoesOnFromEarlier = 28104, kNoLongerFits = 28106;  // texts

inline constexpr const char* kServiceNotice = "OnServiceNotice";

inline json::object NoticeOf(int text) {
  return {{"text", text}};
}

// Tell repeats a text until the player has read it. The same text is told once, however often it is due by then.
void Tell(Player& player, int text);

}  // namespace services
