/*
 * Tells a robot whom it hears or sees, how its health and breath stand, and which level boundary
 * is nearest. ListTargets gathers the living players within range, nearest first, so the hearing
 * and seeing tasks can take the first who fits. What they find goes to the blackboards for other
 * tasks; on a failure the blackboards keep what they had.
 */
#include "game/battle/robots/Senses.h"

#include "game/battle/entities/PhysicScript.h"
#include "game/battle/geometry/ToolsUtil.h"
#include "game/battle/goods/SceneGoods.h"
#include "game/battle/rules/PlayerService.h"

namespace game {

void PlayerSense::OnAwake() {
  HOOK_OVER(&PlayerSense::OnAwake, RobotTask::OnAwake, this);
  RobotTask::OnAwake();
  dis = FP::FromFloat(*sarDis);
}

void PlayerSense::ListTargets() {
  const FPVec3 here = player->position();
  const auto distance = [here](const Ref<PlayerEntity>& other) {
    return ToolsUtil::GetDistance(here, other->position());
  };
  targets.clear();
  for (PlayerEntity* other : AllPlayers()) {
    if (player == other || other->isDead() || !ToolsUtil::ContainDistance(here, other->position(), dis)) continue;
    // Inserting at the upper bound keeps the list sorted by distance. With 3 and 5 in the list,
    // another 5 goes to the end, so equal distances keep the order of AllPlayers.
    targets.insert(std::ranges::upper_bound(targets, distance(other), {}, distance), other);
  }
}

TaskStatus CanHearHated::OnUpdate() {
  HOOK_OVER(&CanHearHated::OnUpdate, Task::OnUpdate, this);
  // The list is made anew in each tick, so the first player in it who makes a noise is also the
  // nearest one.
  ListTargets();
  for (const Ref<PlayerEntity>& other : targets) {
    if (other->truth().noiseData.noiseState == RoleNoiseState::None) continue;
    chase->hatedPlayer = other;
    return TaskStatus::Success;
  }
  return TaskStatus::Failure;
}

void CanSeeHated::OnStart() {
  HOOK_OVER(&CanSeeHated::OnStart, Task::OnStart, this);
  // The list is made only at the start. OnUpdate tests sight against it and does not measure the
  // distances again.
  ListTargets();
}

TaskStatus CanSeeHated::OnUpdate() {
  HOOK_OVER(&CanSeeHated::OnUpdate, Task::OnUpdate, this);
  for (const Ref<PlayerEntity>& other : targets) {
    const GridNodePVP* theirs = other ? other->truth().Phycis->nowGrid : nullptr;
    // Sight is judged from cell to cell, not between exact positions. A player without a cell is
    // passed over.
    if (!theirs || !map->CanVisibleSpace(OwnCell().Node, theirs->Node)) continue;
    // With any other type the task only answers whether somebody is in sight, and stores nobody.
    if (type == ActionType::Chase) chase->hatedPlayer = other;
    if (type == ActionType::Escape) escape->hatedPlayer = other;
    return TaskStatus::Success;
  }
  return TaskStatus::Failure;
}

TaskStatus GaugeCheck::Compare(FP left, Prop_PVP most) const {
  // The limit is a share of the full attribute. With a rate of 0.5 and an HP attribute of 200 it
  // is 100, so a health of exactly 100 passes LessThanOrEqualTo but not LessThan.
  const FP limit = ShareOf(most, *sarRate);
  switch (operation) {
    case Operation::LessThan:
      return StatusOf(left < limit);
    case Operation::LessThanOrEqualTo:
      return StatusOf(left <= limit);
    case Operation::GreaterThanOrEqualTo:
      return StatusOf(left >= limit);
    case Operation::GreaterThan:
      return StatusOf(left > limit);
  }
  return TaskStatus::Failure;
}

TaskStatus HealthCheck::OnUpdate() {
  HOOK_OVER(&HealthCheck::OnUpdate, Task::OnUpdate, this);
  return Compare(player->truth().currHp, Prop_PVP::HP);
}

TaskStatus VitCheck::OnUpdate() {
  HOOK_OVER(&VitCheck::OnUpdate, Task::OnUpdate, this);
  return Compare(player->sync().motionData.currVit, Prop_PVP::ENERGY);
}

TaskStatus LevelChanged::OnUpdate() {
  HOOK_OVER(&LevelChanged::OnUpdate, Task::OnUpdate, this);
  // Each ring has its own kind of boundary. Any level other than 2 or 1 looks for LBCe0.
  const GTSpecialID wanted = explore->level == 2   ? GTSpecialID::LBUp2
                             : explore->level == 1 ? GTSpecialID::LBUp1
                                                   : GTSpecialID::LBCe0;
  ThingSpecialPVP* nearest = nullptr;
  FP least = FP::Max();
  for (const Ref<ThingSpecial>& each : SceneGoods::goods()->sPackage.ItemsType(wanted)) {
    auto* special = dynamic_cast<ThingSpecialPVP*>(each.Get());
    // A thing of another class or without a state counts as infinitely far. Since only a smaller
    // distance replaces the least, it is not chosen, and of two equal distances the first stays.
    const FP distance =
        special && special->state ? (special->state->quadTrans.position - player->position()).Length() : FP::Max();
    if (distance < least) std::tie(nearest, least) = std::pair(special, distance);
  }
  auto* boundary = dynamic_cast<TSPVP_LevelBoundary*>(nearest);
  // The boundary is replaced only if the nearest thing is a TSPVP_LevelBoundary; otherwise the
  // task fails and the earlier one remains. The level itself is not changed here.
  if (boundary) explore->boundary = boundary;
  return StatusOf(boundary);
}

LIVE_FIELDS(PlayerSense, dis, targets);
TYPES(CanHearHated, CanSeeHated, HealthCheck, VitCheck, LevelChanged);

}  // namespace game
