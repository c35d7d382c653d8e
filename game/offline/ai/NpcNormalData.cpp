/*
 * Carries the settings of an NPC's components into the models that act on them. The patrol, search
 * and follow components go the same way in ChargeData: bring the referenced objects into the
 * scene, let AddNormalData create the model, copy the settings, then call InitialNormalState. The
 * order matters, because the initial step reads the settings and subscribes to the objects they
 * name. view->normalModel must exist before ChargeData is called.
 */
#include "game/offline/Offline.h"

namespace game::offline {

NpcNormalData::NpcNormalData(NPCOfflineView* npc)
    : view(npc), visualFieldTrigger(std::make_shared<NpcVisualFieldTriggerModel>(npc)) {}

void NpcNormalData::AddNormalData(OffLineAiNormalState state) {
  HOOK(&NpcNormalData::AddNormalData, this, state);
  using enum OffLineAiNormalState;
  // A second call for the same state keeps the existing model with its flags and progress. A state
  // without a model, such as Talk, falls through all three lines.
  if (state == Follow && !followInfo) followInfo = std::make_shared<NpcFollowNormalModel>(view.Get());
  if (state == Search && !searchInfo) searchInfo = std::make_shared<NpcSearchNormalModel>(view.Get());
  if (state == Patrol && !patrolInfo) patrolInfo = std::make_shared<NpcPatrolNormalModel>(view.Get());
}

void NpcNormalData::InitialNormalState(OffLineAiNormalState state) {
  HOOK(&NpcNormalData::InitialNormalState, this, state);
  using enum OffLineAiNormalState;
  if (state == Follow && followInfo) followInfo->Initial();
  if (state == Search && searchInfo) searchInfo->Initial();
  if (state == Patrol && patrolInfo) patrolInfo->InitialPatrol();
}

void PatrolNormalComponent::ChargeData(NPCOfflineView* view) {
  HOOK(&PatrolNormalComponent::ChargeData, this, view);
  ReSetReferenceConfigItem();
  view->normalModel->AddNormalData(OffLineAiNormalState::Patrol);
  // The cast limits the assignment to the PatrolSettings part. The model's view, flags and queue
  // are not touched.
  static_cast<PatrolSettings&>(*view->normalModel->patrolInfo) = *this;
  view->normalModel->InitialNormalState(OffLineAiNormalState::Patrol);
}

void PatrolNormalComponent::ReSetReferenceConfigItem() {
  HOOK(&PatrolNormalComponent::ReSetReferenceConfigItem, this);
  BringIntoScene(triggerUnit);
  // Without this return a random patrol would bring in points that it does not use, since
  // SetPatrolInfo queues a route only if the kind follows points.
  if (!FollowsPoints(patrolType)) return;
  // The loop takes each entry by reference, so that BringIntoScene works on the component's own
  // reference and not on a copy. ChargeData copies the list afterwards.
  for (PatrolInfo& info : patrolInfos) BringIntoScene(info.patrolPoint);
}

void SearchNormalComponent::ChargeData(NPCOfflineView* view) {
  HOOK(&SearchNormalComponent::ChargeData, this, view);
  ReSetReferenceConfigItem();
  view->normalModel->AddNormalData(OffLineAiNormalState::Search);
  view->normalModel->searchInfo->collectableList = collectableList;
  view->normalModel->InitialNormalState(OffLineAiNormalState::Search);
}

void SearchNormalComponent::ReSetReferenceConfigItem() {
  HOOK(&SearchNormalComponent::ReSetReferenceConfigItem, this);
  for (Ref<Object>& box : collectableList) BringIntoScene(box);
}

void FollowNormalComponent::ChargeData(NPCOfflineView* view) {
  HOOK(&FollowNormalComponent::ChargeData, this, view);
  ReSetReferenceConfigItem();
  view->normalModel->AddNormalData(OffLineAiNormalState::Follow);
  NpcFollowNormalModel& follow = *view->normalModel->followInfo;
  static_cast<FollowSettings&>(follow) = *this;
  // targetPos is not part of FollowSettings, so the assignment above does not carry it. It must be
  // set before InitialNormalState, where SetEndFollowTrigger listens to it.
  follow.targetPosTrigger = targetPos;
  view->normalModel->InitialNormalState(OffLineAiNormalState::Follow);
  view->talkData.patrolTalk_quest = questWords;
  view->talkData.patrolTalk_gift = giftWords;
}

void FollowNormalComponent::ReSetReferenceConfigItem() {
  HOOK(&FollowNormalComponent::ReSetReferenceConfigItem, this);
  BringIntoScene(followTrigger);
  BringIntoScene(targetPos);
}

void TalkNormalComponent::ChargeData(NPCOfflineView* view) {
  HOOK(&TalkNormalComponent::ChargeData, this, view);
}

TYPES(PatrolNormalComponent, SearchNormalComponent, FollowNormalComponent, TalkNormalComponent, FollowOrderTypeEnum);

}  // namespace game::offline
