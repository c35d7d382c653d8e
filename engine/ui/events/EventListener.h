// EventListener offers the events of its object as signals. It takes only the kinds that have a listener; the others go
// on upwards.
#pragma once
#include <array>

#include "engine/core/Signal.h"
#include "engine/ui/events/Event.h"

namespace engine::ui {

class EventListener : public Component, public EventHandler {
 public:
  FIELDS(EventListener)

  Signal<const Event&>& On(EventKind kind) { return signals_.at(static_cast<size_t>(kind)); }

  bool Handles(EventKind kind) const override { return !signals_[static_cast<size_t>(kind)].Empty(); }
  void OnEvent(EventKind kind, const Event& event) override { On(kind).Raise(event); }

 private:
  std::array<Signal<const Event&>, kEventKinds> signals_;
};

}  // namespace engine::ui
