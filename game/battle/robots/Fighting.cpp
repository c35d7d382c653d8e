/*
 * Tests whom a robot hates, turns it towards a target and asks for its blows. The tasks meet in
 * the chase blackboard: the senses choose hatedPlayer, HatedTarget copies that player's position
 * to the target, and LongRangeAttack and a chasing FaceToTarget aim at that copy, however old it
 * is. An attack only fills in the command, so its Success means that the blow was asked for, not
 * that it hit.
 */
#include "game/battle/robots/Fighting.h"

#include "game/battle/geometry/RandomStream.h"
#include "game/battle/geometry/ToolsUtil.h"
#include "game/battle/rules/FlyItemService.h"

namespace game {

TaskStatus HatedTarget::OnUpdate() {
  HOOK_OVER(&HatedTarget::OnUpdate, Task::OnUpdate, this);
  // With nobody to hate, the task fails and the old target stays, so a chase can still lead to the
  // last known place.
  if (chase->hatedPlayer) chase->target = chase->hatedPlayer->position();
  return StatusOf(bool(chase->hatedPlayer));
}

TaskStatus HatedIsAlive::OnUpdate() {
  HOOK_OVER(&HatedIsAlive::OnUpdate, Task::OnUpdate, this);
  return StatusOf(chase->hatedPlayer && !chase->hatedPlayer->isDead());
}

TaskStatus HatedNobody::OnUpdate() {
  HOOK_OVER(&HatedNobody::OnUpdate, Task::OnUpdate, this);
  chase->hatedPlayer = nullptr;
  return TaskStatus::Success;
}

void WithinDistance::OnAwake() {
  HOOK_OVER(&WithinDistance::OnAwake, RobotTask::OnAwake, this);
  RobotTask::OnAwake();
  // The distance is converted once, on awaking. A later change of sarDis does not reach OnUpdate
  // before the next OnAwake.
  dis = FP::FromFloat(*sarDis);
}

TaskStatus WithinDistance::OnUpdate() {
  HOOK_OVER(&WithinDistance::OnUpdate, Task::OnUpdate, this);
  return StatusOf(chase->hatedPlayer && ToolsUtil::ContainDistance(OwnPosition(), chase->hatedPlayer->position(), dis));
}

TaskStatus HasArmsBrick::OnUpdate() {
  HOOK_OVER(&HasArmsBrick::OnUpdate, Task::OnUpdate, this);
  return StatusOf(player->truth().currArmsNum >= 1);
}

TaskStatus FaceToTarget::OnUpdate() {
  HOOK_OVER(&FaceToTarget::OnUpdate, Task::OnUpdate, this);
  // The target is copied into the task, so that Null, Retreat or a blackboard that the tree lacks
  // leaves the previous one in use.
  if (const Blackboard* board = BoardOf(type); board && type != ActionType::Retreat) target = board->target;
  LookAt(target);
  return TaskStatus::Success;
}

TaskStatus GetReady::OnUpdate() {
  HOOK_OVER(&GetReady::OnUpdate, Task::OnUpdate, this);
  CloseOpenList();
  const bool isHeld = BelongTo(player->state(), BehaviorRequest::LimitState(PlayerBehaviorState::Attack_Light));
  return isHeld ? TaskStatus::Running : TaskStatus::Success;
}

bool ShortRangeAttack::CanThump() const {
  HOOK(&ShortRangeAttack::CanThump, this);
  const RoleNetEquipData* weapon = player->role().allRoleEquips.Find(EquipShowType::Weapon);
  return weapon && weapon->id != RelayRoleNet::kBareHands &&
         player->sync().motionData.currVit >= ShareOf(Prop_PVP::ENERGY, *vitRate);
}

TaskStatus ShortRangeAttack::OnUpdate() {
  HOOK_OVER(&ShortRangeAttack::OnUpdate, Task::OnUpdate, this);
  // CanThump comes first, so a number is drawn only if the skill is possible. Another order would
  // change how many draws the stream gives, and so the later choices.
  cmd->Set(CanThump() && Chance().Bool(FP::FromFloat(*thumpRate)) ? CmdKey::Attack_Hight : CmdKey::Attack_Light);
  return TaskStatus::Success;
}

TaskStatus LongRangeAttack::OnUpdate() {
  HOOK_OVER(&LongRangeAttack::OnUpdate, Task::OnUpdate, this);
  LookAt(chase->target);
  cmd->Use(InputCmdUseType::ThrowStone, FlyItemService::kStone);
  return TaskStatus::Success;
}

LIVE_FIELDS(WithinDistance, dis);
LIVE_FIELDS(FaceToTarget, target);
TYPES(HatedTarget, HatedIsAlive, HatedNobody, WithinDistance, HasArmsBrick, FaceToTarget, GetReady, ShortRangeAttack,
      LongRangeAttack);

}  // namespace game
