// Where behaviour trees enter the lockstep. The robots' runner thinks in the truth pass of every client; that of the
// local player's own tree thinks in the prediction, and its commands are sent like any others.
#pragma once

#include "game/battle/robots/BehaviorTree_Lockstep.h"

namespace game {

class BehaviorController_Lockstep : public BehaviorController {
 public:
  explicit BehaviorController_Lockstep(bool predicted) {
    HOOK_NEW(predicted);
    Global->operate = predicted;
  }
  ~BehaviorController_Lockstep() override { DisableAll(); }

  void AddBehavior(std::shared_ptr<BehaviorTree_Lockstep> mind);  // which does not enable it
  void RemoveBehavior(std::shared_ptr<BehaviorTree_Lockstep> mind);

  // Ticks the trees, and adds their commands from the last tree to the first. The local player's replaces the one that
  // is there. The tree of a dead player gives its last command and goes.
  void Think(FP time, std::vector<InputCmd>& cmds);

  bool enabled = true;
  std::shared_ptr<GlobalVar> Global = std::make_shared<GlobalVar>();
  std::vector<std::shared_ptr<BehaviorTree_Lockstep>> behaviors;
  FIELDS(BehaviorController_Lockstep, enabled, Global, behaviors)

 private:
  float Now() const override { return Global->time.ToFloat(); }
};

}  // namespace game
