#include "game/framework/EventTrigger.h"

namespace game {

void EventTrigger::OnEvent(ui::EventKind kind, const ui::Event& event) {
  ui::Send(ui::HandlerAt(Owner().Parent(), kind), kind, event);
  EventListener::OnEvent(kind, event);
}

}  // namespace game
