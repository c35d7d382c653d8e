// BehaviorController_Lockstep is where behaviour trees enter the lockstep. The robots' trees are ticked in the truth
// pass of every client. The local player's own tree is ticked in the prediction, and its commands are sent like any
// others.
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

  void AddBehavior(std::shared_ptr<BehaviorTree_Lockstep> mind);  // does not enable it
  void RemoveBehavior(std::shared_ptr<BehaviorTree_Lockstep> mind);

  // Think ticks the trees, and adds their commands from the last tree to the first. The local player's tree replaces
  // the command that is there. The tree of a dead player gives its last command and is removed.
  void Think(FP time, std::vector<InputCmd>& cmds);

  bool enabled = true;
  std::shared_ptr<GlobalVar> Global = std::make_shared<GlobalVar>();
  std::vector<std::shared_ptr<BehaviorTree_Lockstep>> behaviors;
  FIELDS(BehaviorController_Lockstep, enabled, Global, behaviors)

 private:
  float Now() const override { return Global->time.ToFloat(); }
};

}  // namespace game
