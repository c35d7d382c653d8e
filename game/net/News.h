// News that the server tells until this game has shown it: every such push has a "guid", and the game owes it a
// receipt.
#pragma once

#include "game/data/json/JsonObject.h"

namespace game {

struct News {
  // False if this game has it already, whether it has shown it yet or not.
  static bool IsNew(const JsonObject& told);
  // The receipt, once the player has closed it.
  static void HaveShown(const std::string& guid);
};

// What this game itself has told of the latest hero who has lost his bag. PerWorld
struct Downfall {
  std::string words{};
  bool isRead = false;
};

}  // namespace game
