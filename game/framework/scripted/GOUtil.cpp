/*
 * Finds, adds and removes components by a class name that is known only at run time, and does
 * nothing for a null object.
 */
#include "game/framework/scripted/GOUtil.h"

#include "game/Common.h"

namespace game {

Component* GOUtil::AddOrGetComponet(Object* go, std::string_view child, std::string_view className) {
  // The cast picks the form that takes a class name, since a template shares the method's name.
  HOOK_INLINE(AddByName(&GOUtil::AddOrGetComponet), go, child, className);
  Object* target = go ? go->FindChild(child) : nullptr;
  if (!target) return nullptr;
  Component* present = target->Get(className);
  // Adding only when none is present lets a caller repeat the call without piling up components.
  return present ? present : target->Add(className);
}

void GOUtil::RemoveComponet(Object* go, std::string_view className) {
  HOOK_INLINE(RemoveByName(&GOUtil::RemoveComponet), go, className);
  if (go) Destroy(go->Get(className));
}

void GOUtil::RemoveComponentImmediate(Object* go, std::string_view className) {
  HOOK_INLINE(RemoveByName(&GOUtil::RemoveComponentImmediate), go, className);
  if (go) DestroyNow(go->Get(className));
}

bool GameObjectExtensions::GetActive(const Object* target) {
  HOOK(&GameObjectExtensions::GetActive, target);
  return target && target->IsActive();
}

}  // namespace game
