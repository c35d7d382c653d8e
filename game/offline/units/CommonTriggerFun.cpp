/*
 * Connects listeners to trigger objects and decides whether a collider belongs to the object that
 * was meant. Listen puts a relay on the trigger if it has none, and Forget takes the listeners off
 * again. BringIntoScene and MakeTemplate tell a scene object from a template by its active state
 * alone, and write the copy back into the caller's reference.
 */
#include "engine/scene/World.h"
#include "game/offline/Offline.h"

namespace game::offline {

void CommonTriggerFun::Listen(Ref<Object> trigger, const Listener& enter, const Listener& exit) {
  if (!trigger) return;
  auto& relay = trigger->GetOrAdd<CommonTriggerFun>();
  relay.entered.AddOnce(enter);
  if (exit) relay.exited.AddOnce(exit);
}

void CommonTriggerFun::Forget(Ref<Object> trigger, const Listener& enter, const Listener& exit) {
  // Get, not GetOrAdd: a trigger that nobody listened to gains no relay here.
  auto* relay = trigger ? trigger->Get<CommonTriggerFun>() : nullptr;
  if (!relay) return;
  relay->entered.Remove(enter);
  relay->exited.Remove(exit);
}

Signal<Collider*>& CommonTriggerFun::Act_EnterTrigger() {
  HOOK_AS("CommonTriggerFun.get_Act_EnterTrigger", &CommonTriggerFun::Act_EnterTrigger, this);
  return entered;
}

Signal<Collider*>& CommonTriggerFun::Act_ExitTrigger() {
  HOOK_AS("CommonTriggerFun.get_Act_ExitTrigger", &CommonTriggerFun::Act_ExitTrigger, this);
  return exited;
}

Signal<Collider*>& CommonTriggerFun::Act_StayTrigger() {
  HOOK_AS("CommonTriggerFun.get_Act_StayTrigger", &CommonTriggerFun::Act_StayTrigger, this);
  return stayed;
}

bool IsHero(const Collider* other) {
  return other->Owner().Get<PlayerOffLineView>() != nullptr;
}

bool IsMeant(std::string_view who, const Collider* other, const Object* self) {
  if (who == kHeroName) return IsHero(other);
  // If `self` is null, the word "self" is compared like any other object name.
  return who == "self" && self ? &other->Owner() == self : other->Owner().name == who;
}

void BringIntoScene(Ref<Object>& object) {
  if (!object || object->IsActive()) return;
  // The template stays inactive and can be copied again.
  object = &Copy(*object, object->Position(), object->Rotation());
  object->SetActive(true);
}

// The copy is made where it cannot wake, or it would register and be counted.
void MakeTemplate(Ref<Object>& object) {
  if (!object || !object->IsActive()) return;
  Object& hideout = Object::Create("Templates", false);
  object = &Copy(*object, object->Position(), object->Rotation(), &hideout);
  // The inactive state marks it as a template, so a second call leaves it alone.
  object->SetActive(false);
}

Object& AddTriggerBox(Object& parent, std::string name, Vec3 center, Vec3 size) {
  Object& trigger = parent.AddChild(std::move(name));
  auto& box = trigger.Add<BoxCollider>();
  box.isTrigger = true;
  box.center = center;
  box.size = size;
  return trigger;
}

TYPES(CommonTriggerFun);

}  // namespace game::offline
