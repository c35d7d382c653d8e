// Adding and removing components on objects that may be absent.
#pragma once

#include "engine/scene/Object.h"

namespace game {

struct GOUtil {
  // On the object, or on the one at the path below it.
  template <class T>
  static T* AddOrGetComponet(engine::Object* go, std::string_view child = {}) {
    engine::Object* target = go ? go->FindChild(child) : nullptr;
    return target ? &target->GetOrAdd<T>() : nullptr;
  }

  template <class T>
  static void RemoveComponet(engine::Object* go) {
    if (go) engine::Destroy(go->Get<T>());
  }

  template <class T>
  static void RemoveComponentImmediate(engine::Object* go) {
    if (go) engine::DestroyNow(go->Get<T>());
  }
};

struct GameObjectExtensions {
  static bool GetActive(const engine::Object* target) { return target && target->IsActive(); }
};

}  // namespace game
