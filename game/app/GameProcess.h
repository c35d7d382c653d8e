// GameProcess is the only place that restarts the flow: relaunch, re-login, and the return from a long stay in the
// background.
#pragma once

#include <optional>

#include "engine/scene/Component.h"

namespace game {

// LongPause is what the player has to be told after the sign-in that follows a long pause.
struct LongPause {
  int aboutToSetOut = 0;  // the hero whose departure was being counted down, or 0
};

class GameProcess : public engine::Component {
 public:
  // Missed seconds are counted before the session applies what has arrived meanwhile.
  static constexpr int kOrder = -950;

  float backgroundTimeout = 60;  // seconds; at 0.1 or less, pauses are ignored
  FIELDS(GameProcess, backgroundTimeout)

  // GameReLaunch returns to the launch scene and drops connections, player data, tables and windows.
  static void GameReLaunch();
  // GameReLogin returns to the login scene. The tables stay.
  static void GameReLogin();
  // CatchUp makes up for `away` seconds in which time has passed for the server, but not for the game.
  static void CatchUp(double away);

  void OnPaused(bool pause) override;
  void OnFrame() override;

 private:
  std::optional<double> pausedAt_;
  bool returned_ = false;
};

}  // namespace game
