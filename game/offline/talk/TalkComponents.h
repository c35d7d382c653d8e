// One component for each of the ten moments at which an NPC can speak. Each fills one field of the NPC's NpcTalkData.
#pragma once

#include "game/offline/talk/NpcTalkData.h"

namespace game::offline {

class TalkComponent : public Component {
 public:
  TalkType talkType = TalkType::Once;
  float talkInterval = 1, talkLiftTime = 3;
  std::vector<std::string> talkList;
  FIELDS(TalkComponent, talkType, talkInterval, talkLiftTime, talkList)

  virtual void Fill(NpcTalkData& data) const = 0;

 protected:
  TalkDataInfo Info(const std::vector<std::string>& lines, const std::string& triggerManName = {}) const;
};

template <std::optional<TalkDataInfo> NpcTalkData::*kSlot>
struct TalkAt : TalkComponent {
  void Fill(NpcTalkData& data) const override { data.*kSlot = Info(talkList); }
};

struct Talk_PatrolComponent : TalkAt<&NpcTalkData::patrolInfo> {
  FIELDS(Talk_PatrolComponent)
};

struct Talk_FollowComponent : TalkAt<&NpcTalkData::followInfo> {
  FIELDS(Talk_FollowComponent)
};

struct Talk_ChaseCcmponent : TalkAt<&NpcTalkData::chaseInfo> {
  FIELDS(Talk_ChaseCcmponent)
};

struct Talk_AttackComponent : TalkAt<&NpcTalkData::attackInfo> {
  FIELDS(Talk_AttackComponent)
};

struct Talk_BackComponent : TalkAt<&NpcTalkData::backoffInfo> {
  FIELDS(Talk_BackComponent)
};

struct Talk_DeadComponent : TalkAt<&NpcTalkData::deadInfo> {
  FIELDS(Talk_DeadComponent)
};

struct Talk_CreateDropComponent : TalkAt<&NpcTalkData::createDropInfo> {
  FIELDS(Talk_CreateDropComponent)
};

struct Talk_BeHurtComponent : TalkAt<&NpcTalkData::beHurtInfo> {
  FIELDS(Talk_BeHurtComponent)

  Talk_BeHurtComponent() {
    HOOK_NEW();
    talkInterval = 0;
    talkLiftTime = 1;
  }
};

struct Talk_VisualFieldComponent : TalkComponent {
  std::string triggerManName = "player";
  FIELDS(Talk_VisualFieldComponent, triggerManName)

  void Fill(NpcTalkData& data) const override { data.visualFieldInfo = Info(talkList, triggerManName); }
};

// Talk_TriggerTypeComponent makes the NPC speak whenever the named character enters one of the triggers.
struct Talk_TriggerTypeComponent : TalkComponent {
  std::vector<Ref<Object>> triggerList;
  std::string triggerManName = "player";
  std::vector<std::string> talkLIst;
  Ref<NPCOfflineView> view;
  bool firestEnter = true;  // only scripts clear it
  FIELDS(Talk_TriggerTypeComponent, triggerList, triggerManName, talkLIst, view, firestEnter)

  void Fill(NpcTalkData& data) const override { data.triggerTypeInfo = Info(talkLIst, triggerManName); }
  void SetReferenceConfigItem();
  void SetTrigger();
  void ClearTriggerAction();
  void OnTargetEnterTrigger(Collider* other);
  void TalkCtrl();

  void OnStarted() override;
  void OnDestroyed() override { ClearTriggerAction(); }
};

}  // namespace game::offline
