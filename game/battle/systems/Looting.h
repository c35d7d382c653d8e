// The behaviours of picking up, searching, an open container, and dropping. Things change hands in the truth pass only.
#pragma once

#include "game/battle/systems/Pass.h"

namespace game {

// PickBehavior turns the player to the thing and takes the thing's time. A step breaks off a search, but not a pick-up.
class PickBehavior : public BehaviorSystem {
 public:
  PickBehavior(Contexts& contexts, Pass pass) : BehaviorSystem(contexts, pass, PlayerBehaviorState::Collect) {}

 private:
  void Enter(Turn& turn) override;
  void Exit(Turn& turn, PlayerBehaviorState left) override;
  void Update(Turn& turn) override;
  void End(Turn& turn) override;
};
IN_BOTH_PASSES(NAMED_BEHAVIOR, PickItem, PickBehavior);

// ListBehavior lasts while a container's list or the shop is open. A prediction enters this state only when it is
// repaired from the truth.
class ListBehavior : public BehaviorSystem {
 public:
  ListBehavior(Contexts& contexts, Pass pass) : BehaviorSystem(contexts, pass, PlayerBehaviorState::ListItem) {}

 private:
  void Enter(Turn& turn) override;
  void Exit(Turn& turn, PlayerBehaviorState left) override;
  void Update(Turn& turn) override { turn.HoldStill(); }
};
IN_BOTH_PASSES(NAMED_BEHAVIOR, ListItem, ListBehavior);

void DropStack(Turn& turn);
void TakeAllStacks(Turn& turn);
void TakeOneStack(Turn& turn);
NAMED_SYSTEM(TSDropItemSystem, StepSystem<DropStack>, Pass::Truth);
NAMED_SYSTEM(TSGetListItemSystem, StepSystem<TakeAllStacks>, Pass::Truth);
NAMED_SYSTEM(TSGetTargetListItemSystem, StepSystem<TakeOneStack>, Pass::Truth);

}  // namespace game
