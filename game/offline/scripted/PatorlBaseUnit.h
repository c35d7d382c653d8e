// PatorlBaseUnit leads an NPC's view along its route, and does nothing else.
#pragma once

#include "engine/navigation/NavMesh.h"
#include "game/offline/scripted/SensorEnums.h"
#include "game/offline/units/CommonTriggerFun.h"
#include "game/offline/units/UnitInterfaces.h"

namespace game::offline {

class PatorlBaseUnit : public SensorUnit, public IPathFinding {
 public:
  bool autoPatrol = false;  // otherwise the NPC waits until the hero enters its trigger
  float randomPatrolRadius = 15, randomPatrolFixedStayTime = 3;
  std::vector<PatrolInfo> patrolInfos;
  Ref<NPCOfflineView> view;
  Vec3 originPos;
  std::vector<Vec3> patrolQueue;  // for scripts, with the forms that give only a place
  std::vector<PatrolPointInfo> patrolInfoQueue;
  PatrolPointInfo tempPatrolInfo;  // of this leg
  NpcStateEnum currNpcState{}, beforNpcState{};
  float stayTime = 3;
  Ref<CommonTriggerFun> triggerFun;
  bool startFirstPatorl = false, firstEnterTrigger = false;
  NavMeshPath tempPath;
  FIELDS(PatorlBaseUnit, autoPatrol, patrolType, patrolPoints, randomPatrolRadius, randomPatrolFixedStayTime,
         patrolInfos, view, originPos, patrolQueue, patrolInfoQueue, arrivedTarget, arrivedPatrol, arrivedBattle,
         tempPatrolInfo, currNpcState, beforNpcState, stayTime, triggerFun, startFirstPatorl, firstEnterTrigger,
         tempPath)

  NPCOfflineView* Walker() const override { return view.Get(); }

  void InitialUnit();
  void InitialTrigger();
  void EnterTrigger(Collider* other);
  void ExitTrigger(Collider* other);
  void StayTrigger(Collider* other);

  void UpdateCurrNpcState();
  void IdleStateUpdate();
  void StayStateUpdate();
  void PatrolStateUpdate();

  bool GetNextPatrolPath(PatrolPointInfo& point);
  bool GetNextRandomPath(PatrolPointInfo& point);
  bool GetNextCyclePath(PatrolPointInfo& point);
  bool GetNextOncePath(PatrolPointInfo& point);
  bool GetNextPatrolPath(Vec3& point);
  bool GetNextRandomPath(Vec3& point);
  bool GetNextCyclePath(Vec3& point);
  bool GetNextOncePath(Vec3& point);
  bool JudgePointIsItReachable(Vec3 point);

  void OnStarted() override { InitialUnit(); }
  void OnFrame() override { UpdateCurrNpcState(); }

 private:
  template <class Point>
  bool NextOfKind(Point& point);
  bool StartNextLeg();  // comes to rest if there is none
};

}  // namespace game::offline
