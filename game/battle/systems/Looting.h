// Picking up, searching, the open container, and dropping. Things change hands in truth only.
#pragma once

#include "game/battle/systems/Pass.h"

namespace game {

// Faces the thing and takes its time. A step breaks off a search, but not a pick-up.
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

// A container's list or the shop is open. The prediction never gets here by itself, only by being repaired.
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
