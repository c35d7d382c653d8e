// GOUtil adds and removes components on objects that may be absent.
#pragma once

#include "engine/scene/Object.h"
#include "engine/script/Hook.h"

namespace game {

struct GOUtil {
  // These forms are for scripts, which pass the name of the class last.
  static engine::Component* AddOrGetComponet(engine::Object* go, std::string_view child, std::string_view className);
  static void RemoveComponet(engine::Object* go, std::string_view className);
  static void RemoveComponentImmediate(engine::Object* go, std::string_view className);
  using AddByName = engine::Component* (*)(engine::Object*, std::string_view, std::string_view);
  using RemoveByName = void (*)(engine::Object*, std::string_view);

  // AddOrGetComponet works on the object itself, or on the one at the path `child` below it.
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
