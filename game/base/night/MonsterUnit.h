// MonsterUnit is one monster of the night. It picks the building that draws it most, takes one of that building's
// attack points, walks there and strikes. While the door stands, the monster can attack nothing else, and waits before
// the gate until a point is free.
#pragma once

#include "engine/navigation/PathFollower.h"
#include "game/base/night/AnimatorModels.h"
#include "game/base/night/BuildingUnit.h"
#include "game/base/night/MonsterFigure.h"

namespace game {

enum class AttackMode { None, Near, Remote };
ENUM(AttackMode, None, Near, Remote)

class MonsterUnit : public UnitBase {
 public:
  float detectionRange = 20, pathFindingSpeed = 6, speed = 1;
  int coefficientA = 1, coefficientB = 0;  // the weights of a building's eagerness and of its distance
  int attackPower = 0;
  float attackSpeed = 0;  // seconds from blow to blow

  Ref<Object> target;  // a building, or `targetPoint`
  Ref<BuildingUnit> targetUnit;
  Ref<Object> targetPoint;  // where the monster waits
  bool setAttackPoint = false;
  int monsterListIndex = 0;

  Ref<AnimatorMonsterBaseModel> aniBase;
  Ref<PathFollower> agent;
  float lastDistance = 0, currentDistance = 0;
  bool firstSet = true, pathfindOver = false, arriveTarget = false;
  float timer = 0;
  bool canProduceHurt = true, isDie = false;
  FIELDS(MonsterUnit, detectionRange, pathFindingSpeed, speed, coefficientA, coefficientB, attackPower, attackSpeed,
         target, targetUnit, targetPoint, setAttackPoint, monsterListIndex, aniBase, agent, lastDistance,
         currentDistance, firstSet, pathfindOver, arriveTarget, timer, canProduceHurt, isDie)

  void LoadMonsterInfoFixData();

  void SetTargetForCuriosity();
  Object* GetTargetForEagerPoint() const;
  int GetCuriosity(BuildingUnit* building) const;
  int GetMonsterCuriosity(int distance, int eagerness) const;
  void SetAstarTarget(Object* goal);
  void RotateTarget(Object* goal);

  void DelayedProcess();
  void GetPathFindingState(Object* self, Object* goal);
  static float GetAnimatorClipSpeed(float baseTime, float cycle);
  void ArriveTargetJudgment();
  void EnemyAttackLogic(UnitBase* victim, int power, float cycle);
  void MonsterAI();
  void MonsterDeathProcess();

  // For scripts that steer monsters in their own way.
  void SetTarget();  // chooses the most compatible building within `detectionRange`
  void MoveCtrl(Object* goal);
  void SetTargetPointAStar();
  static Object* SetTargetPosition(UnitBase* unit, int slot);
  static int GetBuildingLvFuntion(int buildingID);
  void EnemyAttackLogic(Object* victim, int8_t power);  // ten blows a second
  void ReSetTarget();  // ReSetTarget and EagerPointLimit do nothing, unless scripts replace them
  void EagerPointLimit(int eagerness);
  static int GetMonsterWavesFixIDFunction(int day, bool old);  // by an older numbering of the rows
  static UnitBase* GetTargetUnitFunction(Object* goal);
  static float GetDistanceFunction(Vec3 from, Vec3 to);
  static float GetSelf2TargetDtistance(Object* self, Object* goal);
  static int DistanceFloat2DistanceInt(float distance);

  void OnCreated() override;
  void OnFrame() override;
  void OnDestroyed() override;

 private:
  void Flinch() override;
  void Choose(Object* goal);
  void HoldSlot();

  Ref<MonsterFigure> figure_;
};

}  // namespace game
