/*
 * Raises a signal for a trigger contact if the other collider's object passes all the filters that
 * are set; one left empty lets everything through.
 */
#include "engine/physics/TriggerRelay.h"

#include "engine/scene/TypeTable.h"

namespace engine {

void TriggerRelay::Relay(const Signal<Collider*>& signal, Collider* other) const {
  const Object& object = other->Owner();
  if (!onlyTag.empty() && object.tag != onlyTag) return;
  if (!onlyName.empty() && object.name != onlyName) return;
  if (!onlyComponent.empty() && !object.Get(onlyComponent)) return;
  if (onlyObject && onlyObject != &object) return;
  signal.Raise(other);
}

TYPES(TriggerRelay);

}  // namespace engine
