// Jog lets the avatar run across the motel: after walking for a moment, and at once while the player holds the key for
// running.
#pragma once

#include "game/base/avatar/CharactorView.h"
#include "game/base/scenery/Footsteps.h"

namespace game {

class Jog : public Component {
 public:
  float walksFirst = 0.7f;  // seconds, so that a short way is walked, and the avatar can be placed exactly
  float timesFaster = 2;
  float stride = 1.4f, strideSeconds = 0.28f;  // see Footsteps
  FIELDS(Jog, walksFirst, timesFaster, stride, strideSeconds)

  void OnFrame() override;

 private:
  bool WantsToRun(const CharactorView& view);
  void ChangeGait();

  float walked_ = 0;        // seconds, at most walksFirst
  float walkingSpeed_ = 0;  // as the view, a message or a script has set it
  float speed_ = 0;         // as Jog has last set it
  bool runs_ = false;
};

}  // namespace game
