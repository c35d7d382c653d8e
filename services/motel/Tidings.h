// Tidings are what the services themselves have to tell the player, in a box that the player must close.
#pragma once

#include "services/motel/Player.h"

namespace services {

inline constexpr int kGoesOnFromEarlier = 28104, kNoLongerFits = 28106;  // texts

inline constexpr const char* kServiceNotice = "OnServiceNotice";

inline json::object NoticeOf(int text) {
  return {{"text", text}};
}

// TellLater keeps a text for the next sign-in, or until a feature calls TellNow because the game is ready for it.
void TellLater(Player& player, int text);
void TellNow(Player& player);

}  // namespace services
