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

// OutingEnd is what this game knows of the end of an outing. The server's news of what came home does not say it.
struct OutingEnd {
  std::string downfall{};  // what the hero fell to
  bool isRead = false;     // the player has read that, or has given up the bag
  bool isBagSafe = false;  // although the game was closed during the outing

  // Of returns the end of that outing of the signed-in player. The game never learns the GUID of a match, so Of("") is
  // the match in hand.
  static OutingEnd& Of(const std::string& outing);
  static void ForgetAll();
};

}  // namespace game
