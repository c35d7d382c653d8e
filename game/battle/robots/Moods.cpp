#include "game/battle/robots/Moods.h"

#include "game/battle/geometry/RandomStream.h"

namespace game {

bool* FlagTask::Flag() const {
  if (ChaseVar* board = (*sarChase).Get(); board && type == ActionType::Chase) {
    if (chasePar == ChaseVarPar::Bool_UpdateTarget) return &board->updateTarget;
    if (chasePar == ChaseVarPar::Bool_LostPatrol) return &board->lostPatrol;
    if (chasePar == ChaseVarPar::Bool_FastMove) return &board->fastMove;
  }
  if (EscapeVar* board = (*sarEscape).Get(); board && type == ActionType::Escape) {
    if (escapePar == EscapeVarPar::Bool_OutHide) return &board->outHide;
    if (escapePar == EscapeVarPar::Bool_InEscape) return &board->inEscape;
    if (escapePar == EscapeVarPar::Bool_FastMove) return &board->fastMove;
  }
  if (RetreatVar* board = (*sarRetreat).Get(); board && type == ActionType::Retreat) {
    if (retreatPar == RetreatVarPar::Bool_InRetreat) return &board->inRetreat;
    if (retreatPar == RetreatVarPar::Bool_FastMove) return &board->fastMove;
  }
  return nullptr;
}

TaskStatus EntBoolSet::OnUpdate() {
  HOOK(&EntBoolSet::OnUpdate, this);
  if (bool* flag = Flag()) *flag = *boolValue;
  return TaskStatus::Success;
}

TaskStatus EntBoolCmp::OnUpdate() {
  HOOK(&EntBoolCmp::OnUpdate, this);
  if (const bool* flag = Flag()) varValue = *flag;
  return StatusOf(varValue == *boolValue);
}

TaskStatus EntFloatSet::OnUpdate() {
  HOOK(&EntFloatSet::OnUpdate, this);
  return TaskStatus::Success;
}

TaskStatus EntFloatCmp::OnUpdate() {
  HOOK(&EntFloatCmp::OnUpdate, this);
  const FP other = FP::FromFloat(*floatValue);
  switch (operation) {
    case Operation::LessThan:
      return StatusOf(varValue < other);
    case Operation::LessThanOrEqualTo:
      return StatusOf(varValue <= other);
    case Operation::EqualTo:
      return StatusOf(varValue == other);
    case Operation::NotEqualTo:
      return StatusOf(varValue != other);
    case Operation::GreaterThanOrEqualTo:
      return StatusOf(varValue >= other);
    case Operation::GreaterThan:
      return StatusOf(varValue > other);
  }
  return TaskStatus::Failure;
}

void EntWait::OnStart() {
  HOOK(&EntWait::OnStart, this);
  startTime = Time();
  waitDuration = *randomWait ? Chance().FixedPoint(*randomWaitMin, *randomWaitMax) : FP::FromFloat(*waitTime);
}

TaskStatus EntWait::OnUpdate() {
  HOOK(&EntWait::OnUpdate, this);
  return startTime + waitDuration < Time() ? TaskStatus::Success : TaskStatus::Running;
}

void EntWait::OnPause(bool paused) {
  HOOK(&EntWait::OnPause, this, paused);
  if (paused)
    pauseTime = Time();
  else
    startTime += Time() - pauseTime;
}

TaskStatus TacticsKeepWatch::OnUpdate() {
  HOOK(&TacticsKeepWatch::OnUpdate, this);
  cmd->Set(CmdKey::Sneak);
  cmd->Set(CmdKey::Move, false);
  cmd->Set(CmdKey::Look, false);
  return TaskStatus::Running;
}

TaskStatus TacticsKeepWander::OnUpdate() {
  HOOK(&TacticsKeepWander::OnUpdate, this);
  return TaskStatus::Running;
}

LIVE_FIELDS(EntWait, waitDuration, startTime, pauseTime);
TYPES(EntBoolSet, EntBoolCmp, EntFloatSet, EntFloatCmp, EntWait, TacticsKeepWatch, TacticsKeepPatrol,
      TacticsKeepWander);

}  // namespace game
