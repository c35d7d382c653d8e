/*
 * Picks points and directions on the ground plane for NPCs and keeps the bits that say who is
 * whose enemy. A unit's selfCamp holds its own camp bits and its campInfo the bits it is hostile
 * to; the low four bits last, and the high four repeat them for passing hostility. Hostility runs
 * one way: the setters write to the campInfo of `self`, and SetTemporaryEnemy also widens the
 * target's selfCamp.
 */
#include "game/offline/Offline.h"

namespace game::offline {
namespace {

constexpr int kLastingCamps = 0x0F, kPassingCamps = 0xF0;

}  // namespace

Vec3 LNPCDecisionTools::GetRondomPointWithOriginPoint(Vec3 origin, float radius) {
  HOOK(&LNPCDecisionTools::GetRondomPointWithOriginPoint, origin, radius);
  const float z = Random::Range(-radius, radius);
  // x is limited to the chord at z, so the point stays inside the circle: radius 5 and z 3 leave x
  // between -4 and 4. The max keeps a negative number out of the square root.
  const float halfChord = std::sqrt(std::max(radius * radius - z * z, 0.f));
  return {origin.x + Random::Range(-halfChord, halfChord), 0, origin.z + z};
}

Vec3 LNPCDecisionTools::GetRandomTargetPoint(Vec3 target) {
  HOOK(&LNPCDecisionTools::GetRandomTargetPoint, target);
  constexpr float kOffsets[] = {0.25f, -0.25f, 0.75f, -0.75f};
  const int x = Random::Range(0, 4);
  // If x got one of the 0.25 offsets, z must come from the 0.75 pair, so the point is never close
  // on both axes.
  return target + Vec3{kOffsets[x], 0, kOffsets[Random::Range(x < 2 ? 2 : 0, 4)]};
}

Vec3 LNPCDecisionTools::GetTargetPointWithRelativePos(Vec3 self, Vec3 target) {
  HOOK(&LNPCDecisionTools::GetTargetPointWithRelativePos, self, target);
  constexpr float kSideways[] = {0.5f, -0.5f, 1.5f, -1.5f}, kAway = 1.5f;
  const bool northOrSouth = Random::Range(0, 2) == 1;
  const float sideways = kSideways[Random::Range(0, 4)];
  return target.Flat() + (northOrSouth ? Vec3{sideways, 0, self.z > target.z ? kAway : -kAway}
                                       : Vec3{self.x > target.x ? kAway : -kAway, 0, sideways});
}

void LNPCDecisionTools::GetTargetInteractivePoint(Vec3 origin) {
  HOOK(&LNPCDecisionTools::GetTargetInteractivePoint, origin);
}

LoaclPos LNPCDecisionTools::GetWithTargetLocalPos(Vec3 self, Vec3 target) {
  HOOK(script::overload<LoaclPos(Vec3, Vec3)>(&LNPCDecisionTools::GetWithTargetLocalPos), self, target);
  if (self.x > target.x) return self.z > target.z ? LoaclPos::EN : LoaclPos::ES;
  return self.z > target.z ? LoaclPos::WN : LoaclPos::WS;
}

LoaclPos LNPCDecisionTools::GetWithTargetLocalPos(Vec3 self, Vec3 target, float unitHalfLength) {
  HOOK(script::overload<LoaclPos(Vec3, Vec3, float)>(&LNPCDecisionTools::GetWithTargetLocalPos), self, target,
       unitHalfLength);
  using enum LoaclPos;
  // Rows run from west to east, columns from south to north. With a half-length of 1, an offset of
  // x 2 and z 0.5 gives indices 2 and 1, which is E. Within the half-length on both axes the
  // answer is S.
  constexpr LoaclPos kSides[3][3] = {{WS, W, WN}, {S, S, N}, {ES, E, EN}};
  const auto third = [unitHalfLength](float offset) {
    return 1 + (offset > unitHalfLength) - (offset < -unitHalfLength);
  };
  return kSides[third(self.x - target.x)][third(self.z - target.z)];
}

float LNPCDecisionTools::GetWithTargetDic(Vec3 self, Vec3 target) {
  HOOK(script::overload<float(Vec3, Vec3)>(&LNPCDecisionTools::GetWithTargetDic), self, target);
  return GroundDistance(self, target);
}

float LNPCDecisionTools::GetWithTargetDic(UnitsBase* self, UnitsBase* target) {
  HOOK(script::overload<float(UnitsBase*, UnitsBase*)>(&LNPCDecisionTools::GetWithTargetDic), self, target);
  return GroundDistance(self->Owner().Position(), target->Owner().Position());
}

void LNPCDecisionTools::RotateTarget(Object* self, Object* target, float rotateSpeed) {
  HOOK(&LNPCDecisionTools::RotateTarget, self, target, rotateSpeed);
  const Vec3 way = target->Position() - self->Position();
  if (way == Vec3{}) return;
  self->SetRotation(RotateTowards(self->Rotation(), Quat::LookRotation(way), rotateSpeed * kRadToDeg * Clock::Delta()));
}

void LNPCDecisionTools::RotateToLookAt(Object* self, Object* target, float rotateSpeed) {
  HOOK(&LNPCDecisionTools::RotateToLookAt, self, target, rotateSpeed);
  // The cross product vanishes when the target is straight ahead or straight behind, and then
  // there is no axis to turn about.
  const Vec3 axis = Cross(self->Forward(), target->Position() - self->Position()).Normalized();
  if (axis != Vec3{}) self->SetRotation(self->Rotation() * Quat::AngleAxis(rotateSpeed * Clock::Delta(), axis));
}

bool LNPCDecisionTools::OverPathJudge(NavAgent* agent, Vec3 self, Vec3 target, float endReachedDis) {
  HOOK(&LNPCDecisionTools::OverPathJudge, agent, self, target, endReachedDis);
  return GroundDistance(self, target) < (agent ? agent->stoppingDistance : 0) + 0.1f;
}

bool NpcCampTools::EnemyJudgem(INpcCamp* self, INpcCamp* target) {
  HOOK(&NpcCampTools::EnemyJudgem, self, target);
  return (self->campInfo & target->selfCamp) != 0;
}

bool NpcCampTools::JudgeWhetherEnemy(INpcCamp* self, INpcCamp* target) {
  HOOK(&NpcCampTools::JudgeWhetherEnemy, self, target);
  const int shared = self->campInfo & target->selfCamp;
  // Shifting the target's lasting bits up finds a passing hostility against its camp. In that case
  // campInfo must hold all the target's bits: 0x22 matches a selfCamp of 0x22 or 0x02, but not
  // 0x06. Otherwise one shared lasting bit is enough.
  const bool hostileForNow = (self->campInfo & (target->selfCamp << 4) & kPassingCamps) != 0;
  return hostileForNow ? shared == target->selfCamp : (shared & kLastingCamps) != 0;
}

void NpcCampTools::SetEnemy(INpcCamp* self, INpcCamp* target) {
  HOOK(&NpcCampTools::SetEnemy, self, target);
  self->campInfo |= target->selfCamp;
}

void NpcCampTools::ClearEnemy(INpcCamp* self, INpcCamp* target) {
  HOOK(&NpcCampTools::ClearEnemy, self, target);
  self->campInfo &= ~target->selfCamp;
}

void NpcCampTools::SetEnemyByCamp(INpcCamp* self, INpcCamp* target) {
  HOOK(&NpcCampTools::SetEnemyByCamp, self, target);
  Log::Info("设置所有情况");
  // Turns passing hostility into lasting: for a target of 0x02, a campInfo of 0x20 becomes 0x02.
  self->campInfo = uint8_t((self->campInfo & ~(target->selfCamp << 4)) | (target->selfCamp & kLastingCamps));
}

void NpcCampTools::SetTemporaryEnemy(INpcCamp* self, INpcCamp* target) {
  HOOK(&NpcCampTools::SetTemporaryEnemy, self, target);
  if ((self->campInfo & target->selfCamp) == target->selfCamp) return;
  // The target must be widened first, so that campInfo takes over both halves: 0x02 becomes 0x22
  // in both.
  target->selfCamp |= uint8_t(target->selfCamp << 4);
  self->campInfo |= target->selfCamp;
}

void NpcCampTools::ClearEnemyCamp(INpcCamp* self, INpcCamp* target) {
  HOOK(&NpcCampTools::ClearEnemyCamp, self, target);
  // Passing bits stay: 0x22 against a target of 0x22 leaves 0x20.
  self->campInfo &= ~(target->selfCamp & kLastingCamps);
}

TYPES(LNPCDecisionTools, NpcCampTools, LoaclPos);

}  // namespace game::offline
