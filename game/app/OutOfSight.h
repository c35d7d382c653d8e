// OutOfSight decides what happens while the player cannot see the game, or cannot act in it: the current place goes on,
// stands still or sleeps, as the table in data/rules/Situations.h has it.
#pragma once

#include "engine/scene/Component.h"
#include "game/data/rules/Situations.h"

namespace game {

class OutOfSight : public engine::Component {
 public:
  // After the central timer, because the first frame in sight still counts towards the unseen time.
  static constexpr int kOrder = -960;
  FIELDS(OutOfSight)

  void OnFrame() override;

 private:
  void StandStill(bool still);
  void TellServer(bool dayWaits);

  std::optional<float> usualPace_;  // the clock's time scale before it was stopped
  double stillSince_ = 0;
  std::optional<bool> serverKnows_ = false;  // what the server was told last, unless it has refused to hear it
  double notBefore_ = 0;                     // the real time before which it is not told again
  int line_ = 0;                             // the line on which it was told; see NetBehaviour::Bursts
};

}  // namespace game
