// The behaviours of standing, walking and breath; and MakeStep and MakeTurn, which carry out the command's step and
// turn after all behaviours have changed the command.
#pragma once

#include "game/battle/rules/Parameters.h"
#include "game/battle/systems/Pass.h"

namespace game {

class MoveBehavior : public BehaviorSystem {
 public:
  MoveBehavior(Contexts& contexts, Pass pass) : BehaviorSystem(contexts, pass, PlayerBehaviorState::Move) {}

 private:
  void Enter(Turn& turn) override;
  void Update(Turn& turn) override;

  const FP sprintCost_ = Hundredths(Parameter::SprintCost);
};
IN_BOTH_PASSES(NAMED_BEHAVIOR, Move, MoveBehavior);

class IdleBehavior : public BehaviorSystem {
 public:
  IdleBehavior(Contexts& contexts, Pass pass) : BehaviorSystem(contexts, pass, PlayerBehaviorState::Idle) {}

 private:
  void Enter(Turn& turn) override;
};
IN_BOTH_PASSES(NAMED_BEHAVIOR, Idle, IdleBehavior);

void MakeStep(Turn& turn);  // takes a step, or goes through a door
void MakeTurn(Turn& turn);
void CatchBreath(Turn& turn);  // counts down and ends the jogging
void RecoverBreath(Turn& turn);
IN_BOTH_PASSES(NAMED_SYSTEM, Position, StepSystem<MakeStep>);
IN_BOTH_PASSES(NAMED_SYSTEM, Rotation, StepSystem<MakeTurn>);
IN_BOTH_PASSES(NAMED_SYSTEM, Jogging, StepSystem<CatchBreath>);
IN_BOTH_PASSES(NAMED_SYSTEM, VitRecover, StepSystem<RecoverBreath>);

}  // namespace game
