// What a tree steers itself by: the blackboards' flags, and time.
#pragma once

#include "game/battle/robots/RobotTask.h"

namespace game {

// `type` chooses a blackboard, and that one's parameter the flag.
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
  bool* Flag() const;  // none if they choose nothing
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
  bool varValue = false;  // as last read
  FIELDS(EntBoolCmp, boolValue, varValue)
};

// For numbers, of which no blackboard has any yet: so EntFloatSet sets nothing, and EntFloatCmp compares the number in
// the tree's file.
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

// Seconds of the battle. It never ends in the tick of its start.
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

// These never end by themselves. The first two crouch, and so make no noise; the last leaves the command alone.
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
