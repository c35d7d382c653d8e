// NpcPatrolNormalModel is an NPC's patrol: along its points, once or for ever, or at random about the place where the
// NPC began.
#pragma once

#include "engine/navigation/NavMesh.h"
#include "game/offline/characters/CharactorEnums.h"
#include "game/offline/units/PatrolRoute.h"

namespace game::offline {

class NPCCarrierIdentification;

struct PatrolSettings {
  bool autoPatrol = true;  // otherwise the NPC waits until a character enters triggerUnit
  NpcMoveCtrlTypeEnum moveType{};
  NpcPatrolType patrolType{};
  float randomPatrolRadius = 15, randomPatrolFixedStayTime = 3;
  std::vector<PatrolInfo> patrolInfos{};
  Ref<Object> triggerUnit{};
  std::string enterTriggerTargetName{};
};

class NpcPatrolNormalModel : public Entry, public PatrolSettings {
 public:
  Ref<NPCOfflineView> view;
  bool startFirstPatorl = false;
  Vec3 originPos;
  std::vector<PatrolPointInfo> patrolInfoQueue;
  NavMeshPath tempPath;  // of the last check whether a point can be reached
  bool firstEnterTrigger = true;
  Ref<NPCCarrierIdentification> carrier;
  FIELDS(NpcPatrolNormalModel, autoPatrol, moveType, patrolType, randomPatrolRadius, randomPatrolFixedStayTime,
         patrolInfos, triggerUnit, enterTriggerTargetName, view, startFirstPatorl, originPos, patrolInfoQueue, tempPath,
         firstEnterTrigger)

  explicit NpcPatrolNormalModel(NPCOfflineView* npc);

  void InitialPatrol();
  void SetPatrolInfo(NpcMoveCtrlTypeEnum gait, NpcPatrolType kind, const std::vector<PatrolInfo>& route);
  void SetPatrolInfo(NpcMoveCtrlTypeEnum gait, NpcPatrolType kind, const std::vector<PatrolInfo>& route, Vec3 origin,
                     Quat rotation);
  void InitialTrigger();
  void ClearTriggerAction();
  void ClearPatrol();
  void OnTargetEnterTrigger(Collider* other);
  void DoPatrolTalkData();

  bool GetNextPatrolPath(PatrolPointInfo& point);
  bool GetNextRandomPath(PatrolPointInfo& point);
  bool GetNextCyclePath(PatrolPointInfo& point);
  bool GetNextOncePath(PatrolPointInfo& point);
  // GetTargetPos returns a reachable spot near the point, so that several NPCs on one route do not block each other.
  Vec3 GetTargetPos(const PatrolPointInfo& point);
  Vec3 GetTargetPos(Vec3 position, float range);
  bool JudgePointIsItReachable(Vec3 position);

 private:
  Vec3 EndOfWayTo(Vec3 position, Vec3 otherwise);
};

}  // namespace game::offline
