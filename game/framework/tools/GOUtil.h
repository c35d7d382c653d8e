// Adding and removing components on objects that may be absent.
#pragma once

#include "engine/scene/Object.h"
#include "engine/script/Hook.h"

namespace game {

struct GOUtil {
  // Scripts name the class, last.
  static engine::Component* AddOrGetComponet(engine::Object* go, std::string_view child, std::string_view className);
  static void RemoveComponet(engine::Object* go, std::string_view className);
  static void RemoveComponentImmediate(engine::Object* go, std::string_view className);
  using AddByName = engine::Component* (*)(engine::Object*, std::string_view, std::string_view);
  using RemoveByName = void (*)(engine::Object*, std::string_view);

  // On the object, or on the one at the path below it.
  template <class T>
  static T* AddOrGetComponet(engine::Object* go, std::string_view child = {}) {
    HOOK_BY_CLASS(AddByName(&GOUtil::AddOrGetComponet), T, go, child);
    engine::Object* target = go ? go->FindChild(child) : nullptr;
    return target ? &target->GetOrAdd<T>() : nullptr;
  }

  template <class T>
  static void RemoveComponet(engine::Object* go) {
    HOOK_INLINE(RemoveByName(&GOUtil::RemoveComponet), go, engine::script::ClassName(typeid(T)));
    if (go) engine::Destroy(go->Get<T>());
  }

  template <class T>
  static void RemoveComponentImmediate(engine::Object* go) {
    HOOK_INLINE(RemoveByName(&GOUtil::RemoveComponentImmediate), go, engine::script::ClassName(typeid(T)));
    if (go) engine::DestroyNow(go->Get<T>());
  }
};

struct GameObjectExtensions {
  static bool GetActive(const engine::Object* target);
};

}  // namespace game
