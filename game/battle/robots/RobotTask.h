// RobotTask is the base of all tasks of a robot, with what they have at hand. A task knows only what its own senses
// tell it, and acts only through the command, which is cleared after every tick.
#pragma once

#include "game/battle/robots/BehaviorTree_Lockstep.h"

namespace game {

class RandomStream;

using tree::SharedBool;
using tree::SharedFloat;
using tree::SharedInt;
using tree::StatusOf;
using tree::Var;

class RobotTask : public tree::Task {
 public:
  using Task::Task;

  void OnAwake() override;

  Var<SharedPlayerEntity> sarPlayer{tree::Bound{"Player"}};
  Var<SharedInputCmd> sarCmd{tree::Bound{"Cmd"}};
  Var<SharedChaseVar> sarChase{tree::Bound{"Chase"}};
  Var<SharedEscapeVar> sarEscape{tree::Bound{"Escape"}};
  Var<SharedExploreVar> sarExplore{tree::Bound{"Explore"}};
  Var<SharedRetreatVar> sarRetreat{tree::Bound{"Retreat"}};
  FIELDS(RobotTask, sarPlayer, sarCmd, sarChase, sarEscape, sarExplore, sarRetreat)

 protected:
  // IsPredicted is true for the local player's tree. It goes by the prediction, and has a stream of chance that no
  // other client draws from.
  bool IsPredicted() const { return mind->global->operate; }
  FPVec3 OwnPosition() const;
  RandomStream& Chance() const;
  FP Time() const { return mind->global->time; }
  GridNodePVP& OwnCell() const;

  Blackboard* BoardOf(ActionType type) const;  // null for ActionType::Null, and for a blackboard that this tree lacks
  FP SpeedAt(FP speedFactor) const;
  FP ShareOf(Prop_PVP attribute, float rate) const { return player->Value(attribute) * FP::FromFloat(rate); }

  // CloseOpenList closes the list that the robot has open, because it lets nobody walk or strike. A list may also open
  // after its task was cut off, since the search goes on.
  void CloseOpenList();
  void Walk(FPVec3 direction, bool lookAhead = true);
  void LookAt(FPVec3 point);
  // RehearseStep asks the tree for a step over the grid. If the result has Success, WalkStep turns the step into the
  // command.
  MoveFlags RehearseStep(FPVec3 aim, FP speedFactor);
  void WalkStep(MoveFlags step);

  BehaviorTree_Lockstep* mind = nullptr;
  Ref<PVPSceneMap> map;
  Ref<PlayerEntity> player;
  InputCmd* cmd = nullptr;
  Ref<ChaseVar> chase;
  Ref<EscapeVar> escape;
  Ref<ExploreVar> explore;
  Ref<RetreatVar> retreat;
};

struct RobotAction : RobotTask {
  RobotAction() : RobotTask(tree::TaskKind::Action) {}
};

struct RobotCondition : RobotTask {
  RobotCondition() : RobotTask(tree::TaskKind::Conditional) {}
};

}  // namespace game
