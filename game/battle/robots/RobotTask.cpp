/*
 * Gives the robots' tasks their common access to the world and their common ways to act. OnAwake
 * fetches the tree, the map, the player, the command and the blackboards, and the other methods
 * rely on them. To walk over the grid, a task calls RehearseStep, which moves only the tree's
 * quadTrans, and then WalkStep, which turns the difference into stick and keys.
 */
#include "game/battle/robots/RobotTask.h"

#include "game/battle/entities/PhysicScript.h"
#include "game/battle/geometry/ToolsUtil.h"
#include "game/battle/map/PVPSceneMap.h"
#include "game/battle/rules/RandomService.h"
#include "game/battle/world/BattleWorld.h"

namespace game {

void RobotTask::OnAwake() {
  HOOK_OVER(&RobotTask::OnAwake, Task::OnAwake, this);
  // The cast throws if the owner is another kind of tree. It comes first because the fallback for
  // the command needs mind.
  mind = &dynamic_cast<BehaviorTree_Lockstep&>(*Owner);
  map = BattleWorld::Current().map.get();
  player = *sarPlayer;
  cmd = *sarCmd ? *sarCmd : &mind->Cmd;
  chase = *sarChase;
  escape = *sarEscape;
  explore = *sarExplore;
  retreat = *sarRetreat;
}

FPVec3 RobotTask::OwnPosition() const {
  return IsPredicted() ? player->Get<ABPositionComponent>().value : player->position();
}

RandomStream& RobotTask::Chance() const {
  RandomService& streams = Service<RandomService>();
  return IsPredicted() ? streams.operate : streams.robot;
}

GridNodePVP& RobotTask::OwnCell() const {
  // The cell comes from the truth even for a predicted tree, and nowGrid must not be null.
  return *player->truth().Phycis->nowGrid;
}

Blackboard* RobotTask::BoardOf(ActionType type) const {
  switch (type) {
    case ActionType::Chase:
      return chase.Get();
    case ActionType::Escape:
      return escape.Get();
    case ActionType::Explore:
      return explore.Get();
    case ActionType::Retreat:
      return retreat.Get();
    default:
      return nullptr;
  }
}

FP RobotTask::SpeedAt(FP speedFactor) const {
  return ToolsUtil::SetPlayerMoveSpeed(player->Value(Prop_PVP::MOVE_SPEED), speedFactor,
                                       player->truth().moveSpeedWeightFacotr);
}

void RobotTask::CloseOpenList() {
  if (player->state() == PlayerBehaviorState::ListItem)
    cmd->Use(InputCmdUseType::CloseListItem, player->truth().listId);
}

void RobotTask::Walk(FPVec3 direction, bool lookAhead) {
  CloseOpenList();
  cmd->SetJoyStickLeft(direction);
  // The left stick is read back, so both sticks hold the same value even if setting it rounds the
  // direction.
  cmd->SetJoyStickRight(cmd->JoyStickLeft());
  cmd->Set(CmdKey::Move);
  if (lookAhead) cmd->Set(CmdKey::Look);
}

void RobotTask::LookAt(FPVec3 point) {
  cmd->SetJoyStickRight(point - OwnPosition());
  cmd->Set(CmdKey::Look);
}

MoveFlags RobotTask::RehearseStep(FPVec3 aim, FP speedFactor) {
  // Each rehearsal starts from the player's real place, so errors of earlier steps do not add up.
  mind->ResetQuadTrans(player->position(), player->facing());
  return mind->Move(aim, SpeedAt(speedFactor));
}

void RobotTask::WalkStep(MoveFlags step) {
  // In a tick that only plans a path, the step succeeds but quadTrans has not moved, and the
  // direction is zero.
  Walk(mind->quadTrans.position - player->position(), !Holds(step, MoveFlags::NotLook));
}

LIVE_FIELDS(RobotTask, map, player, cmd, chase, escape, explore, retreat);

}  // namespace game
