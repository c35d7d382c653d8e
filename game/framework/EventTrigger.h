// EventTrigger has callbacks for pointer and selection events on an object. Every event is first passed on to the
// nearest handler above, so that a list still scrolls when one of its items listens to drags. Use GOTools::AddEvent to
// add one.
#pragma once

#include "engine/ui/events/EventListener.h"
#include "game/Common.h"

namespace game {

using EventAction = Action<const ui::Event&>;

class EventTrigger : public ui::EventListener {
 public:
  FIELDS(EventTrigger)

  bool Handles(ui::EventKind) const override { return true; }
  void OnEvent(ui::EventKind kind, const ui::Event& event) override;
};

}  // namespace game
