// How a fight went is kept on disk until the server has heard of it: the line may be gone for longer than the session
// lasts, or the game be closed meanwhile.
#pragma once

#include "game/net/requests/DayRequests.h"

namespace game {

struct KeptNight {
  int day = 0;     // whose night it was
  int supper = 0;  // the DailyFoodMethod, for a server that has not even heard that night has fallen
  SendDefenceModuleResultRequest report{};

  void Keep() const;
  static std::optional<KeptNight> Find();  // of the player who is signed in
  static void Forget();
};

}  // namespace game
