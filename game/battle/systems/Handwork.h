// The behaviours of a player with their own things: eating a pill; changing, making and mending a weapon; tonics and
// oil.
#pragma once

#include "game/battle/systems/Pass.h"

namespace game {

// ChoreBehavior is work that takes a while and has its effect only at the end. A bar fills meanwhile; a step breaks the
// work off.
class ChoreBehavior : public BehaviorSystem {
 public:
  using BehaviorSystem::BehaviorSystem;

 private:
  void Enter(Turn& turn) override;
  void Exit(Turn& turn, PlayerBehaviorState left) override;
  void Update(Turn& turn) override { RunClock(turn); }
  void End(Turn& turn) override;
};
using EatBehavior = Owning<ChoreBehavior, PlayerBehaviorState::UseItem>;
using MakeBehavior = Owning<ChoreBehavior, PlayerBehaviorState::MakeWeapon>;
using MendBehavior = Owning<ChoreBehavior, PlayerBehaviorState::RepairWeapon>;
IN_BOTH_PASSES(NAMED_BEHAVIOR, UseItem, EatBehavior);
IN_BOTH_PASSES(NAMED_BEHAVIOR, Compose, MakeBehavior);
IN_BOTH_PASSES(NAMED_BEHAVIOR, Repair, MendBehavior);

class ChangeWeaponBehavior : public BehaviorSystem {
 public:
  ChangeWeaponBehavior(Contexts& contexts, Pass pass)
      : BehaviorSystem(contexts, pass, PlayerBehaviorState::ChangeWeapon) {}

 private:
  void Enter(Turn& turn) override;
  void Update(Turn& turn) override;
  void End(Turn& turn) override;
};
IN_BOTH_PASSES(NAMED_BEHAVIOR, ChangeWeapon, ChangeWeaponBehavior);

void PourOil(Turn& turn);
void WorkHealthTonic(Turn& turn);
void WorkBreathTonic(Turn& turn);
NAMED_SYSTEM(TsUseOilSystem, StepSystem<PourOil>, Pass::Truth);
NAMED_SYSTEM(TsUseRecoveHpSystem, StepSystem<WorkHealthTonic>, Pass::Truth);
NAMED_SYSTEM(TsUseRecoverVitSystem, StepSystem<WorkBreathTonic>, Pass::Truth);

}  // namespace game
