// KeptNight is the result of a fight, kept on disk until the server has received it: the connection may be lost for
// longer than the session lasts, or the player may close the game.
#pragma once

#include "game/net/requests/DayRequests.h"

namespace game {

struct KeptNight {
  int day = 0;     // the day whose night it was
  int supper = 0;  // the DailyFoodMethod, in case the server does not know yet that the night has begun
  SendDefenceModuleResultRequest report{};

  void Keep() const;
  static std::optional<KeptNight> Find();  // of the player who is signed in
  static void Forget();
};

}  // namespace game
