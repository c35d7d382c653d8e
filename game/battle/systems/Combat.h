// The behaviours of attacking, guarding and throwing, and of being hit, stunned, knocked down and killed.
#pragma once

#include "game/battle/rules/Parameters.h"
#include "game/battle/systems/Pass.h"

namespace game {

// AttackBehavior spends the breath and rolls the damage of a swing when it starts. The swing lands a moment later, on
// everything in its arc.
class AttackBehavior : public BehaviorSystem {
 public:
  AttackBehavior(Contexts& contexts, Pass pass) : BehaviorSystem(contexts, pass, PlayerBehaviorState::Attack) {}

  static void StateNodeAction_ZERO(PlayerEntity& attacker);

 private:
  void Enter(Turn& turn) override;
  void Exit(Turn& turn, PlayerBehaviorState left) override;
  void Update(Turn& turn) override;
  void End(Turn& turn) override;

  const FP defaultAtkSkillCdTime = Hundredths(Parameter::SkillCooldown);
};
IN_BOTH_PASSES(NAMED_BEHAVIOR, Attack, AttackBehavior);

class DefenceBehavior : public BehaviorSystem {
 public:
  DefenceBehavior(Contexts& contexts, Pass pass) : BehaviorSystem(contexts, pass, PlayerBehaviorState::Defence) {}

 private:
  void Enter(Turn& turn) override { turn.Play(PlayerAnimState::Defence); }
  void Update(Turn& turn) override { turn.cmd.Set(CmdKey::Move, false); }
};
IN_BOTH_PASSES(NAMED_BEHAVIOR, Defence, DefenceBehavior);

// TossBehavior throws a stone or lays a bait, which leaves the hand just after the arm swings.
class TossBehavior : public BehaviorSystem {
 public:
  using BehaviorSystem::BehaviorSystem;

 private:
  void Enter(Turn& turn) override;
  void Update(Turn& turn) override;

  const FP duration_ = Hundredths(Parameter::ThrowTime);
};

using ThrowBehavior = Owning<TossBehavior, PlayerBehaviorState::ThrowStone>;
using TrapBehavior = Owning<TossBehavior, PlayerBehaviorState::SetTrap>;
IN_BOTH_PASSES(NAMED_BEHAVIOR, ThrowStone, ThrowBehavior);
IN_BOTH_PASSES(NAMED_BEHAVIOR, SetTrap, TrapBehavior);

// HurtBehavior is a flinch. It ends what the player was doing, but does not stop their walk.
class HurtBehavior : public BehaviorSystem {
 public:
  HurtBehavior(Contexts& contexts, Pass pass) : BehaviorSystem(contexts, pass, PlayerBehaviorState::Hurt) {}

 private:
  void Enter(Turn& turn) override;
  void Exit(Turn& turn, PlayerBehaviorState) override { turn.PlayAt(1); }
  void Update(Turn& turn) override { RunClock(turn); }
  void End(Turn& turn) override;

  const FP defaultAnimTime = Hundredths(Parameter::HurtClip);
};
IN_BOTH_PASSES(NAMED_BEHAVIOR, Hurt, HurtBehavior);

class StunBehavior : public BehaviorSystem {
 public:
  StunBehavior(Contexts& contexts, Pass pass) : BehaviorSystem(contexts, pass, PlayerBehaviorState::Stun) {}

 private:
  void Enter(Turn& turn) override;
  void Exit(Turn& turn, PlayerBehaviorState) override;
  void Update(Turn& turn) override;
  void End(Turn& turn) override;

  const FP defaultAnimTime = Hundredths(Parameter::StunTime);
};
IN_BOTH_PASSES(NAMED_BEHAVIOR, Stun, StunBehavior);

class LayDownBehavior : public BehaviorSystem {
 public:
  LayDownBehavior(Contexts& contexts, Pass pass) : BehaviorSystem(contexts, pass, PlayerBehaviorState::LayDown) {}

 private:
  void Enter(Turn& turn) override;
  void Update(Turn& turn) override;

  const FP defaultAnimTime = Hundredths(Parameter::LayDownTime);
};
IN_BOTH_PASSES(NAMED_BEHAVIOR, LayDown, LayDownBehavior);

class DeadBehavior : public BehaviorSystem {
 public:
  DeadBehavior(Contexts& contexts, Pass pass) : BehaviorSystem(contexts, pass, PlayerBehaviorState::Dead) {}

 private:
  void Enter(Turn& turn) override;
  void Update(Turn& turn) override { turn.HoldStill(); }
};
IN_BOTH_PASSES(NAMED_BEHAVIOR, Dead, DeadBehavior);

void CoolSkill(Turn& turn);
void CoolThrow(Turn& turn);
void CoolAttackLock(Turn& turn);
IN_BOTH_PASSES(NAMED_SYSTEM, AtkSkillCd, StepSystem<CoolSkill>);
IN_BOTH_PASSES(NAMED_SYSTEM, ThrowStoneCd, StepSystem<CoolThrow>);
NAMED_SYSTEM(TSNoAttackCdSystem, StepSystem<CoolAttackLock>, Pass::Truth);

}  // namespace game
