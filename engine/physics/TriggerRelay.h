// TriggerRelay offers the trigger contacts of its object as signals, for listeners on other objects.
// A destroyed collider sends no exit: a list of what is inside must hold Refs and drop the absent ones.
#pragma once

#include <string>

#include "engine/core/Signal.h"
#include "engine/physics/Contacts.h"
#include "engine/scene/Object.h"

namespace engine {

class TriggerRelay : public Component, public TriggerListener {
 public:
  // `onlyTag` and `onlyName` filter by the other collider's object; an empty one lets all through.
  std::string onlyTag;
  std::string onlyName;
  std::string onlyComponent;
  Ref<Object> onlyObject;
  FIELDS(TriggerRelay, onlyTag, onlyName, onlyComponent, onlyObject)

  Signal<Collider*> entered;
  Signal<Collider*> stayed;
  Signal<Collider*> exited;

  void OnTriggerEnter(Collider* other) override { Relay(entered, other); }
  void OnTriggerStay(Collider* other) override { Relay(stayed, other); }
  void OnTriggerExit(Collider* other) override { Relay(exited, other); }

 private:
  void Relay(const Signal<Collider*>& signal, Collider* other) const;
};

}  // namespace engine
