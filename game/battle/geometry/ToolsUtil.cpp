/*
 * Computes movement for a tick, compares positions and directions on the ground, and lays out
 * patrol routes. ContainAngle and ContainDistance are limits set on GetAngle and GetDistance, so
 * they share their projection and rounding. The functions keep no state.
 */
#include "game/battle/geometry/ToolsUtil.h"

#include "game/battle/geometry/TSVectorExtensions.h"
#include "game/core/GlobalConfig.h"

namespace game {

FP ToolsUtil::SetPlayerMoveSpeed(FP speed, FP speedFactor, FP weightFactor) {
  HOOK(&ToolsUtil::SetPlayerMoveSpeed, speed, speedFactor, weightFactor);
  return speed * speedFactor * weightFactor;
}

FPVec3 ToolsUtil::DirectOffset(FPVec3 direction, FP speed) {
  HOOK(&ToolsUtil::DirectOffset, direction, speed);
  // The direction is not normalised, so its length scales the step, and its height is kept.
  return direction * GlobalConfig::LockTime * speed;
}

FP ToolsUtil::StepOffset(FP speed) {
  HOOK(&ToolsUtil::StepOffset, speed);
  return GlobalConfig::LockTime * speed;
}

FP ToolsUtil::GetAngle(FPVec3 self, FPVec3 target) {
  HOOK(&ToolsUtil::GetAngle, self, target);
  // The result has no sign: swapping the two directions gives the same angle.
  return ToDegrees(Acos(Dot(OnGround(self).Normalized(), OnGround(target).Normalized())));
}

bool ToolsUtil::ContainAngle(FPVec3 self, FPVec3 target, FP angle) {
  HOOK(&ToolsUtil::ContainAngle, self, target, angle);
  return GetAngle(self, target) < angle;
}

FP ToolsUtil::GetDistance(FPVec3 self, FPVec3 target) {
  HOOK(&ToolsUtil::GetDistance, self, target);
  return OnGround(target - self).Length();
}

bool ToolsUtil::ContainDistance(FPVec3 self, FPVec3 target, FP distance) {
  HOOK(&ToolsUtil::ContainDistance, self, target, distance);
  // A cheap test on each axis comes before the length. With a limit of 5, an offset of (6, 0) ends
  // here, while (4, 4) passes and fails below with about 5.66.
  if (Abs(target.x - self.x) > distance || Abs(target.z - self.z) > distance) return false;
  return GetDistance(self, target) < distance;
}

FPVec3 ToolsUtil::GetRelative(FPVec3 self, FPVec3 target) {
  HOOK(&ToolsUtil::GetRelative, self, target);
  return InSpace(OnGround(target - self));
}

std::vector<FPVec3> ToolsUtil::SortPatrol(const std::vector<FPVec3>& points, PatrolType type) {
  HOOK(&ToolsUtil::SortPatrol, points, type);
  // With a single point the reversed range below would start behind its own end, so short lists
  // must leave here.
  if (points.size() < 2 || (type != PatrolType::Cycle && type != PatrolType::PingPang)) return {};
  std::vector<FPVec3> route = points;
  // The way back omits both ends, since the next round starts at the first point again: A B C D
  // becomes A B C D C B.
  if (type == PatrolType::PingPang) route.insert(route.end(), points.rbegin() + 1, points.rend() - 1);
  return route;
}

TYPES(ToolsUtil, PatrolType);

}  // namespace game
