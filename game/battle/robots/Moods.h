// These tasks steer a tree: by the blackboards' flags, and by time.
#pragma once

#include "game/battle/robots/RobotTask.h"

namespace game {

// In a FlagTask, `type` chooses a blackboard, and that blackboard's parameter chooses the flag.
class FlagTask : public RobotTask {
 public:
  using RobotTask::RobotTask;

  ActionType type{};
  ChaseVarPar chasePar{};
  EscapeVarPar escapePar{};
  ExploreVarPar explorePar{};
  RetreatVarPar retreatPar{};
  FIELDS(FlagTask, type, chasePar, escapePar, explorePar, retreatPar)

 protected:
  bool* Flag() const;  // null if the parameters choose no flag
};

struct EntBoolSet : FlagTask {
  EntBoolSet() : FlagTask(tree::TaskKind::Action) {}
  TaskStatus OnUpdate() override;

  Var<SharedBool> boolValue;
  FIELDS(EntBoolSet, boolValue)
};

struct EntBoolCmp : FlagTask {
  EntBoolCmp() : FlagTask(tree::TaskKind::Conditional) {}
  TaskStatus OnUpdate() override;

  Var<SharedBool> boolValue;
  bool varValue = false;  // the flag as last read
  FIELDS(EntBoolCmp, boolValue, varValue)
};

// EntFloatSet and EntFloatCmp are for numbers, but no blackboard has any yet. So EntFloatSet sets nothing, and
// EntFloatCmp compares `varValue` from the tree's file.
struct EntFloatSet : FlagTask {
  EntFloatSet() : FlagTask(tree::TaskKind::Action) {}
  TaskStatus OnUpdate() override;

  Var<SharedFloat> floatValue;
  FIELDS(EntFloatSet, floatValue)
};

struct EntFloatCmp : FlagTask {
  enum class Operation { LessThan, LessThanOrEqualTo, EqualTo, NotEqualTo, GreaterThanOrEqualTo, GreaterThan };

  EntFloatCmp() : FlagTask(tree::TaskKind::Conditional) {}
  TaskStatus OnUpdate() override;

  FP varValue;
  Operation operation{};
  Var<SharedFloat> floatValue;
  FIELDS(EntFloatCmp, varValue, operation, floatValue)
};
using FloatOperation = EntFloatCmp::Operation;
ENUM(FloatOperation, LessThan, LessThanOrEqualTo, EqualTo, NotEqualTo, GreaterThanOrEqualTo, GreaterThan)

// EntWait waits for seconds of the battle. It never ends in the tick of its start.
class EntWait : public RobotAction {
 public:
  void OnStart() override;
  TaskStatus OnUpdate() override;
  void OnPause(bool paused) override;

  Var<SharedFloat> waitTime{1};
  Var<SharedBool> randomWait;
  Var<SharedFloat> randomWaitMin{1}, randomWaitMax{1};
  FIELDS(EntWait, waitTime, randomWait, randomWaitMin, randomWaitMax)

 private:
  FP waitDuration, startTime, pauseTime;
};

// The TacticsKeep tasks never end by themselves. TacticsKeepWatch and TacticsKeepPatrol crouch, and so make no noise;
// TacticsKeepWander leaves the command alone.
struct TacticsKeepWatch : RobotAction {
  TaskStatus OnUpdate() override;
  FIELDS(TacticsKeepWatch)
};

struct TacticsKeepPatrol : TacticsKeepWatch {
  FIELDS(TacticsKeepPatrol)
};

struct TacticsKeepWander : RobotAction {
  TaskStatus OnUpdate() override;
  FIELDS(TacticsKeepWander)
};

}  // namespace game
