// What the services themselves have to tell a player: in a box that he must close, and not only in the terminal.
#pragma once

#include "services/motel/Player.h"

namespace services {

inline constexpr int kGoesOnFromEarlier = 28104, kNoLongerFits = 28106;  // texts

inline constexpr const char* kServiceNotice = "OnServiceNotice";

inline json::object NoticeOf(int text) {
  return {{"text", text}};
}

// At his next sign-in, or when a feature says that his game is ready for it.
void TellLater(Player& player, int text);
void TellNow(Player& player);

}  // namespace services
