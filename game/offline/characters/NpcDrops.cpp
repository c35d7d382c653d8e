/*
 * Prepares box templates at the start and decides when a drop is due. One component only answers a
 * chance roll for the state that handles the death, while the other listens to a trigger, makes
 * its gift itself on the first fitting entry and stops listening when it is destroyed.
 */
#include "game/offline/characters/NpcDrops.h"

#include "engine/render/Model.h"
#include "game/offline/Offline.h"

namespace game::offline {

void DropComponent::OnStarted() {
  BoxCollectionUnit::RepairRow(Owner(), bonusID);
  SetReferenceConfigItem();
}

// The roll starts at 1, so a chance of 30 succeeds on rolls from 1 to 30, and 0 returns false
// without rolling.
bool DropComponent::JudgeDropProbability() const {
  HOOK(&DropComponent::JudgeDropProbability, this);
  return dropProbability != 0 && dropProbability >= Random::Range(1, 101);
}

void DropComponent::SetReferenceConfigItem() {
  HOOK(&DropComponent::SetReferenceConfigItem, this);
  MakeTemplate(bonusBox);
}

void DropComponent::SetDefaultConfigItem() {
  HOOK(&DropComponent::SetDefaultConfigItem, this);
  if (bonusBox) return;
  bonusBox = &Object::Create("Cube", false);
  bonusBox->Add<Model>().solids = {Solid()};
}

void CreateDropByTriggerComponent::OnStarted() {
  BoxCollectionUnit::RepairRow(Owner(), bonusID);
  // The references are prepared before SetTrigger, so that the listener goes to the trigger that
  // is in the scene.
  SetReferenceConfigItem();
  view = Owner().Get<NPCOfflineView>();
  SetTrigger();
}

void CreateDropByTriggerComponent::SetReferenceConfigItem() {
  HOOK(&CreateDropByTriggerComponent::SetReferenceConfigItem, this);
  BringIntoScene(targetPosTrigger);
  BringIntoScene(createPos);
  MakeTemplate(giftBoundsBox);
}

void CreateDropByTriggerComponent::SetTrigger() {
  HOOK(&CreateDropByTriggerComponent::SetTrigger, this);
  CommonTriggerFun::Listen(targetPosTrigger, Act<&CreateDropByTriggerComponent::OnTargetEnterTrigger>(this));
}

void CreateDropByTriggerComponent::ClearTriggerAction() {
  HOOK(&CreateDropByTriggerComponent::ClearTriggerAction, this);
  CommonTriggerFun::Forget(targetPosTrigger, Act<&CreateDropByTriggerComponent::OnTargetEnterTrigger>(this));
}

void CreateDropByTriggerComponent::OnTargetEnterTrigger(Collider* other) {
  HOOK(&CreateDropByTriggerComponent::OnTargetEnterTrigger, this, other);
  // IsMeant comes first, so another character's entry does not use up the one gift.
  if (IsMeant(triggerUnit, other, &Owner()) && std::exchange(firestEnter, false)) CreateDrop();
}

void CreateDropByTriggerComponent::CreateDrop() {
  HOOK(&CreateDropByTriggerComponent::CreateDrop, this);
  OffLineScene* scene = OffLineScene::Current();
  if (!giftBoundsBox || !scene) return;
  if (view) view->Say(view->talkData.createDropInfo);
  scene->DropItem(giftBoundsBox.Get(), (createPos ? createPos : targetPosTrigger).Get(), bonusID);
}

TYPES(DropComponent, CreateDropByTriggerComponent);

}  // namespace game::offline
