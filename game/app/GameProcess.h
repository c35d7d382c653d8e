// The only place that restarts the flow: relaunch, re-login, and the return from a long stay in the background.
#pragma once

#include <optional>

#include "engine/scene/Component.h"

namespace game {

// What a new sign-in after a long pause has to tell.
struct LongPause {
  int aboutToSetOut = 0;  // the hero who was, or 0
};

class GameProcess : public engine::Component {
 public:
  static constexpr int kOrder = -950;  // missed seconds count before the session applies what has arrived meanwhile

  float backgroundTimeout = 60;  // seconds; at 0.1 or less, pauses are ignored
  FIELDS(GameProcess, backgroundTimeout)

  // Back to the launch scene, without connections, player data, tables or windows.
  static void GameReLaunch();
  // Back to the login scene; the tables stay.
  static void GameReLogin();
  // After so many seconds in which the game's time has not passed, but the server's has.
  static void CatchUp(double away);

  void OnPaused(bool pause) override;
  void OnFrame() override;

 private:
  std::optional<double> pausedAt_;
  bool returned_ = false;
};

}  // namespace game
