// BehaviorTree is a tree that knows its runner, and can be switched on and off.
#pragma once

#include "game/battle/trees/BehaviorController.h"

namespace game {

class BehaviorTree : public tree::Behavior {
 public:
  ~BehaviorTree() override;

  // SetEnabled is the switch. A tree that has come to its end is still switched on.
  void SetEnabled(bool on);

  virtual void EnableBehavior();
  virtual void DisableBehavior();
  virtual void DisableBehavior(bool pause);
  virtual std::vector<tree::TaskPointer> GetActiveTasks();

  std::shared_ptr<const tree::TreeAsset> ExternalBehavior() const;
  virtual void SetExternalBehavior(std::shared_ptr<const tree::TreeAsset> asset);

  Ref<BehaviorController> ctrl;
  bool enabled = true;
  FIELDS(BehaviorTree, ctrl, enabled)
};

}  // namespace game
