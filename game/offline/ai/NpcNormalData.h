// NpcNormalData holds what an NPC outside a fight remembers: its patrol, its loot, its escort and its sight. Each of
// the first three exists only if the NPC has the component that describes it.
#pragma once

#include "game/offline/ai/NpcFollowNormalModel.h"
#include "game/offline/ai/NpcPatrolNormalModel.h"
#include "game/offline/ai/NpcSearchNormalModel.h"
#include "game/offline/ai/NpcVisualFieldTriggerModel.h"

namespace game::offline {

class NpcNormalData : public Hookable {
 public:
  Ref<NPCOfflineView> view;
  std::shared_ptr<NpcVisualFieldTriggerModel> visualFieldTrigger;
  std::shared_ptr<NpcPatrolNormalModel> patrolInfo;
  std::shared_ptr<NpcSearchNormalModel> searchInfo;
  std::shared_ptr<NpcFollowNormalModel> followInfo;
  FIELDS(NpcNormalData, view, visualFieldTrigger, patrolInfo, searchInfo, followInfo)

  explicit NpcNormalData(NPCOfflineView* npc);

  void AddNormalData(OffLineAiNormalState state);
  void InitialNormalState(OffLineAiNormalState state);
};

class PatrolNormalComponent : public Component, public PatrolSettings {
 public:
  FIELDS(PatrolNormalComponent, autoPatrol, moveType, patrolType, randomPatrolRadius, randomPatrolFixedStayTime,
         patrolInfos, triggerUnit, enterTriggerTargetName)
  void ChargeData(NPCOfflineView* view);
  void ReSetReferenceConfigItem();
};

class SearchNormalComponent : public Component {
 public:
  std::vector<Ref<Object>> collectableList;  // the boxes that the NPC may search
  FIELDS(SearchNormalComponent, collectableList)
  void ChargeData(NPCOfflineView* view);
  void ReSetReferenceConfigItem();
};

class FollowNormalComponent : public Component, public FollowSettings {
 public:
  Ref<Object> targetPos;
  FIELDS(FollowNormalComponent, followOrderType, moveType, followTrigger, targetPos, triggerMan, followUnit, questWords,
         giftWords, giftBoundsBox)
  void ChargeData(NPCOfflineView* view);
  void ReSetReferenceConfigItem();
};

class TalkNormalComponent : public Component {
 public:
  FIELDS(TalkNormalComponent)
  void ChargeData(NPCOfflineView* view);
};

}  // namespace game::offline
