/*
 * Finds the object that takes an event and delivers it there. Both steps share one test, so the
 * search stops only at an object on which Send would find a handler at that moment; a component
 * that is stopped or declines the kind lets the search climb on.
 */
#include "engine/ui/events/Event.h"

#include "engine/core/Log.h"
#include "engine/scene/TypeTable.h"

namespace engine::ui {
namespace {

EventHandler* AsHandler(Component& component, EventKind kind) {
  auto* handler = component.IsRunning() ? dynamic_cast<EventHandler*>(&component) : nullptr;
  return handler && handler->Handles(kind) ? handler : nullptr;
}

}  // namespace

Object* HandlerAt(Object* from, EventKind kind) {
  for (Object* object = from; object; object = object->Parent()) {
    for (const auto& component : object->Components()) {
      if (AsHandler(*component, kind)) return object;
    }
  }
  return nullptr;
}

void Send(Object* to, EventKind kind, const Event& event) {
  if (!to) return;
  for (Component* component : to->GetAll<Component>()) {
    if (EventHandler* handler = AsHandler(*component, kind)) {
      Guarded("a pointer event", [&] { handler->OnEvent(kind, event); });
    }
  }
}

TYPES(Event, EventKind, PointerButton);

}  // namespace engine::ui
