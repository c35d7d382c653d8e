// News are pushes that the server repeats at each sign-in until the game has shown them. Each has a "guid", and the
// game owes the server a receipt for it.
#pragma once

#include "game/data/json/JsonObject.h"

namespace game {

struct News {
  // IsNew returns false if this game has received the news before, whether it has shown it yet or not.
  static bool IsNew(const JsonObject& told);
  // HaveShown sends the receipt. Call it when the player has closed the news.
  static void HaveShown(const std::string& guid);
};

// MorningNews says whether the pushes are still to come that follow the answer to StartDay. The answer calls the
// morning's meeting, but the night's result comes before it, and may be among those pushes. There is one PerWorld.
struct MorningNews {
  bool isToCome = false;
};

// Downfall says how the outing in hand lost its bag, and whether the player has read that. There is one PerWorld, which
// is emptied when a hero sets out.
struct Downfall {
  std::string words{};
  bool isRead = false;
  std::string safeReturn{};  // if the bag is not lost, although the game was closed during the outing
};

}  // namespace game
