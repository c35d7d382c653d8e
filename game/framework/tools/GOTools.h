// GOTools finds objects by tag, in hierarchy order, and listens to their pointer events.
#pragma once

#include <string>
#include <vector>

#include "engine/scene/World.h"
#include "game/framework/EventTrigger.h"

namespace game {

struct GOTools {
  static std::vector<Object*> FindGOListWithTag(const std::string& tag);

  // FindComponentsWithTag returns all components of the type on each tagged object.
  template <class T>
  static std::vector<T*> FindComponentsWithTag(const std::string& tag) {
    std::vector<T*> found;
    for (const Object* object : FindGOListWithTag(tag))
      for (T* component : object->GetAll<T>()) found.push_back(component);
    return found;
  }

  // FindComponentWithTag returns only the first one on each tagged object.
  template <class T>
  static std::vector<T*> FindComponentWithTag(const std::string& tag) {
    std::vector<T*> found;
    for (const Object* object : FindGOListWithTag(tag))
      if (T* component = object->Get<T>()) found.push_back(component);
    return found;
  }

  template <class T>
  static std::vector<T*> FindActive() {
    return World::Current().FindAllByType<T>();
  }

  static bool InLayerMask(const Object* go, uint32_t layers);
  static void AddEvent(Object* go, ui::EventKind type, const EventAction& call);
};

}  // namespace game
