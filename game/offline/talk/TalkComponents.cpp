#include "game/offline/talk/TalkComponents.h"

#include "engine/core/Strings.h"
#include "game/data/tables/rows/Texts.h"
#include "game/offline/Offline.h"

namespace game::offline {

void TalkDataInfo::SetMultLanguage() {
  HOOK(&TalkDataInfo::SetMultLanguage, this);
  for (std::string& line : talkList) {
    const auto* row = StaticData::Current().StaticFix<MonsterTalkFix>(ParseInt(line).value_or(0));
    if (row) line = row->value;
  }
}

TalkDataInfo TalkComponent::Info(const std::vector<std::string>& lines, const std::string& triggerManName) const {
  TalkDataInfo info{talkType, talkInterval, talkLiftTime, lines, triggerManName};
  info.SetMultLanguage();
  return info;
}

void Talk_TriggerTypeComponent::OnStarted() {
  view = Owner().Get<NPCOfflineView>();
  SetReferenceConfigItem();
  SetTrigger();
}

void Talk_TriggerTypeComponent::SetReferenceConfigItem() {
  HOOK(&Talk_TriggerTypeComponent::SetReferenceConfigItem, this);
  for (Ref<Object>& trigger : triggerList) BringIntoScene(trigger);
}

void Talk_TriggerTypeComponent::SetTrigger() {
  HOOK(&Talk_TriggerTypeComponent::SetTrigger, this);
  for (const Ref<Object>& trigger : triggerList)
    CommonTriggerFun::Listen(trigger, Act<&Talk_TriggerTypeComponent::OnTargetEnterTrigger>(this));
}

void Talk_TriggerTypeComponent::ClearTriggerAction() {
  HOOK(&Talk_TriggerTypeComponent::ClearTriggerAction, this);
  for (const Ref<Object>& trigger : triggerList)
    CommonTriggerFun::Forget(trigger, Act<&Talk_TriggerTypeComponent::OnTargetEnterTrigger>(this));
}

void Talk_TriggerTypeComponent::OnTargetEnterTrigger(Collider* other) {
  HOOK(&Talk_TriggerTypeComponent::OnTargetEnterTrigger, this, other);
  if (firestEnter && IsMeant(triggerManName, other, &Owner())) TalkCtrl();
}

void Talk_TriggerTypeComponent::TalkCtrl() {
  HOOK(&Talk_TriggerTypeComponent::TalkCtrl, this);
  if (view) view->Say(view->talkData.triggerTypeInfo);
}

TYPES(Talk_PatrolComponent, Talk_FollowComponent, Talk_ChaseCcmponent, Talk_AttackComponent, Talk_BackComponent,
      Talk_DeadComponent, Talk_CreateDropComponent, Talk_BeHurtComponent, Talk_VisualFieldComponent,
      Talk_TriggerTypeComponent, TalkType);

}  // namespace game::offline
