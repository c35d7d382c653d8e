/*
 * Relays an event to the handler above before running its own callbacks, except Enter and Exit,
 * which would arrive there twice.
 */
#include "game/framework/EventTrigger.h"

namespace game {

void EventTrigger::OnEvent(ui::EventKind kind, const ui::Event& event) {
  const bool heardAbove = kind == ui::EventKind::Enter || kind == ui::EventKind::Exit;  // from the event system itself
  if (!heardAbove) ui::Send(ui::HandlerAt(Owner().Parent(), kind), kind, event);
  EventListener::OnEvent(kind, event);
}

TYPES(EventTrigger);

}  // namespace game
