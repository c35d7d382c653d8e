// LNPCDecisionTools has small calculations for NPCs: points on the ground and turning. NpcCampTools has the bits of
// camps.
#pragma once

#include "game/offline/units/UnitInterfaces.h"

namespace game::offline {

inline float GroundDistance(Vec3 a, Vec3 b) {
  return (a - b).Flat().Length();
}

enum class LoaclPos { S, N, W, E, WS, WN, ES, EN };  // east is +x, north +z
ENUM(LoaclPos, S, N, W, E, WS, WN, ES, EN)

struct LNPCDecisionTools {
  FIELDS(LNPCDecisionTools)

  static Vec3 GetRondomPointWithOriginPoint(Vec3 origin, float radius);  // at height 0
  static Vec3 GetRandomTargetPoint(Vec3 target);                         // at least 0.75 away along one axis
  static Vec3 GetTargetPointWithRelativePos(Vec3 self, Vec3 target);     // beside the target, on the side of `self`
  static void GetTargetInteractivePoint(Vec3 origin);

  static LoaclPos GetWithTargetLocalPos(Vec3 self, Vec3 target);
  static LoaclPos GetWithTargetLocalPos(Vec3 self, Vec3 target, float unitHalfLength);
  static float GetWithTargetDic(Vec3 self, Vec3 target);
  static float GetWithTargetDic(UnitsBase* self, UnitsBase* target);

  static void RotateTarget(Object* self, Object* target, float rotateSpeed);    // radians a second
  static void RotateToLookAt(Object* self, Object* target, float rotateSpeed);  // degrees a second

  // OverPathJudge uses the agent's stopping distance and a little more; `endReachedDis` has no effect.
  static bool OverPathJudge(NavAgent* agent, Vec3 self, Vec3 target, float endReachedDis);
};

struct NpcCampTools {
  FIELDS(NpcCampTools)

  static bool EnemyJudgem(INpcCamp* self, INpcCamp* target);
  static bool JudgeWhetherEnemy(INpcCamp* self, INpcCamp* target);
  static void SetEnemy(INpcCamp* self, INpcCamp* target);
  static void ClearEnemy(INpcCamp* self, INpcCamp* target);
  static void SetEnemyByCamp(INpcCamp* self, INpcCamp* target);
  static void SetTemporaryEnemy(INpcCamp* self, INpcCamp* target);
  static void ClearEnemyCamp(INpcCamp* self, INpcCamp* target);
};

}  // namespace game::offline
