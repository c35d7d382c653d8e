// Nobody can see the game, or act in it: then the place where the player is goes on, stands still or sleeps, as the
// table in data/rules/Situations.h has it for what he is in the middle of.
#pragma once

#include "engine/scene/Component.h"
#include "game/data/rules/Situations.h"

namespace game {

class OutOfSight : public engine::Component {
 public:
  static constexpr int kOrder = -960;  // after the central timer, whose day is still the unseen one in the first frame
  FIELDS(OutOfSight)

  void OnFrame() override;

 private:
  void StandStill(bool still);
  void TellServer(bool isUnseen);

  std::optional<float> usualPace_;  // the clock's, while time stands still
  double stillSince_ = 0;
  bool serverKnows_ = false;
  int line_ = 0;  // the number of the line by which it does
};

}  // namespace game
