/*
 * Feeds the list of characters that an NPC can see, and lets the NPC speak to a newcomer. Entries
 * and exits on a watched object add to and remove from aiMgr->triggerTargetList, which
 * OffLineAiFsmMgr::BattleCheck later searches for opponents. The constructor watches the NPC's own
 * object; the script methods can add the child "VisualFieldTrigger", which feeds the same handlers
 * and the same list. view->aiMgr must be set before the first event arrives, because the handlers
 * use it unchecked.
 */
#include "game/offline/Offline.h"

namespace game::offline {
namespace {

constexpr const char* kFieldChild = "VisualFieldTrigger";

// BodyOf ignores triggers, because the sight of another NPC that touches this one is reported here, too.
OffLineCharactorView* BodyOf(const Collider& other) {
  return other.isTrigger ? nullptr : other.Owner().Get<OffLineCharactorView>();
}

}  // namespace

NpcVisualFieldTriggerModel::NpcVisualFieldTriggerModel(NPCOfflineView* npc) : view(npc) {
  HOOK_NEW(npc);
  GetVisualFieldTriggerWithColliderObj();
}

void NpcVisualFieldTriggerModel::GetVisualFieldTriggerWithColliderObj() {
  HOOK(&NpcVisualFieldTriggerModel::GetVisualFieldTriggerWithColliderObj, this);
  const std::vector<Collider*> own = view->Owner().GetAll<Collider>();
  // An NPC without a trigger collider is not watched, so it notices nobody through this class
  // unless a script adds a field.
  if (std::any_of(own.begin(), own.end(), [](const Collider* each) { return each->isTrigger; })) Watch(&view->Owner());
}

void NpcVisualFieldTriggerModel::Watch(Object* field) {
  // FindBelow may find no such child. Then nothing is watched.
  if (!field) return;
  auto& relay = field->GetOrAdd<CommonTriggerFun>();
  watching_.push_back(relay.entered.Subscribe(Act<&NpcVisualFieldTriggerModel::TargetEnterVisualFieldTrigger>(this)));
  watching_.push_back(relay.exited.Subscribe(Act<&NpcVisualFieldTriggerModel::TargetExitVisualFieldTrigger>(this)));
}

void NpcVisualFieldTriggerModel::TargetEnterVisualFieldTrigger(Collider* other) {
  HOOK(&NpcVisualFieldTriggerModel::TargetEnterVisualFieldTrigger, this, other);
  OffLineCharactorView* seen = BodyOf(*other);
  // The NPC's own body is left out. The talk depends on AddOnce, so a character who is already on
  // the list, for example through a second watched field, is not greeted again.
  if (seen && seen != view.Get() && AddOnce(view->aiMgr->triggerTargetList, seen)) SetVisualFieldTalkData(other);
}

void NpcVisualFieldTriggerModel::TargetExitVisualFieldTrigger(Collider* other) {
  HOOK(&NpcVisualFieldTriggerModel::TargetExitVisualFieldTrigger, this, other);
  // This takes the character off the list of candidates but leaves battleData.target alone, so
  // walking out of sight does not end a fight here.
  if (const OffLineCharactorView* seen = BodyOf(*other)) std::erase(view->aiMgr->triggerTargetList, seen);
}

void NpcVisualFieldTriggerModel::SetVisualFieldTalkData(Collider* other) {
  HOOK(&NpcVisualFieldTriggerModel::SetVisualFieldTalkData, this, other);
  const std::optional<TalkDataInfo>& talk = view->talkData.visualFieldInfo;
  // NpcNormalData builds this object in its own constructor, so the view may not have its
  // normalModel yet. An NPC without the follow component has no followInfo either.
  const auto* escort = view->normalModel ? view->normalModel->followInfo.get() : nullptr;
  if (escort && escort->HasSetOut()) return;  // otherwise the NPC would ask for the escort again
  // talk is tested first, because triggerManName may be read only if the optional holds a value.
  if (talk && !view->IsDead() && IsMeant(talk->triggerManName, other)) view->Say(talk);
}

void NpcVisualFieldTriggerModel::GetVisualFieldTrigger() {
  HOOK(&NpcVisualFieldTriggerModel::GetVisualFieldTrigger, this);
  visualFieldTriggerBox = view->Owner().FindBelow(kFieldChild);
  Watch(visualFieldTriggerBox.Get());
}

void NpcVisualFieldTriggerModel::GetOrAddTriggerColliderWithObj() {
  HOOK(&NpcVisualFieldTriggerModel::GetOrAddTriggerColliderWithObj, this);
  visualFieldTriggerBox = view->Owner().FindBelow(kFieldChild);
  // The new box gets the name that FindBelow looks for, so that a later call can find it instead
  // of adding another.
  if (!visualFieldTriggerBox) visualFieldTriggerBox = &AddTriggerBox(view->Owner(), kFieldChild, {0, 1, 3}, {8, 2, 8});
}

void NpcVisualFieldTriggerModel::GetAndAddVisualFieldTrigger() {
  HOOK(&NpcVisualFieldTriggerModel::GetAndAddVisualFieldTrigger, this);
  GetOrAddTriggerColliderWithObj();
  Watch(visualFieldTriggerBox.Get());
}

}  // namespace game::offline
