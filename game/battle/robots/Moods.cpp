/*
 * Lets a tree set, test and wait, mostly without touching the robot's command. Flag turns a task's
 * parameters into a pointer to one bool of a blackboard; EntBoolSet writes through it and
 * EntBoolCmp reads through it, so one branch can leave a message for another. EntWait measures the
 * battle's time, and the TacticsKeep tasks hold a branch by staying Running.
 */
#include "game/battle/robots/Moods.h"

#include "game/battle/geometry/RandomStream.h"

namespace game {

bool* FlagTask::Flag() const {
  // Both the type and the parameter of the same blackboard must match. With type Escape, for
  // example, chasePar is ignored. Explore has no case here, so it gives null.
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
  HOOK_OVER(&EntBoolSet::OnUpdate, Task::OnUpdate, this);
  // If the parameters choose no flag, nothing is written, and the task succeeds all the same.
  if (bool* flag = Flag()) *flag = *boolValue;
  return TaskStatus::Success;
}

TaskStatus EntBoolCmp::OnUpdate() {
  HOOK_OVER(&EntBoolCmp::OnUpdate, Task::OnUpdate, this);
  // Without a flag, varValue keeps its earlier value, and the comparison uses that.
  if (const bool* flag = Flag()) varValue = *flag;
  return StatusOf(varValue == *boolValue);
}

TaskStatus EntFloatSet::OnUpdate() {
  HOOK_OVER(&EntFloatSet::OnUpdate, Task::OnUpdate, this);
  return TaskStatus::Success;
}

TaskStatus EntFloatCmp::OnUpdate() {
  HOOK_OVER(&EntFloatCmp::OnUpdate, Task::OnUpdate, this);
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
  // Reached only if operation holds a value outside the enumeration.
  return TaskStatus::Failure;
}

void EntWait::OnStart() {
  HOOK_OVER(&EntWait::OnStart, Task::OnStart, this);
  startTime = Time();
  // A random wait draws from the robot's stream at each start, so a repeated task may wait for a
  // different time.
  waitDuration = *randomWait ? Chance().FixedPoint(*randomWaitMin, *randomWaitMax) : FP::FromFloat(*waitTime);
}

TaskStatus EntWait::OnUpdate() {
  HOOK_OVER(&EntWait::OnUpdate, Task::OnUpdate, this);
  // The comparison is strict. A wait of 1 that starts at 10 is still Running at 11 and succeeds at
  // the first tick after it; a wait of 0 is Running at 10.
  return startTime + waitDuration < Time() ? TaskStatus::Success : TaskStatus::Running;
}

void EntWait::OnPause(bool paused) {
  HOOK_OVER(&EntWait::OnPause, Task::OnPause, this, paused);
  if (paused)
    pauseTime = Time();
  else
    startTime += Time() - pauseTime;
}

TaskStatus TacticsKeepWatch::OnUpdate() {
  HOOK_OVER(&TacticsKeepWatch::OnUpdate, Task::OnUpdate, this);
  // The command is cleared after every tick, so the crouch is asked for anew each time. Move and
  // Look are released in case an earlier task of this tick pressed them.
  cmd->Set(CmdKey::Sneak);
  cmd->Set(CmdKey::Move, false);
  cmd->Set(CmdKey::Look, false);
  return TaskStatus::Running;
}

TaskStatus TacticsKeepWander::OnUpdate() {
  HOOK_OVER(&TacticsKeepWander::OnUpdate, Task::OnUpdate, this);
  return TaskStatus::Running;
}

LIVE_FIELDS(EntWait, waitDuration, startTime, pauseTime);
TYPES(EntBoolSet, EntBoolCmp, EntFloatSet, EntFloatCmp, EntWait, TacticsKeepWatch, TacticsKeepPatrol,
      TacticsKeepWander);

}  // namespace game
