#include "engine/ui/controls/Control.h"

#include "engine/core/PerWorld.h"
#include "engine/ui/events/EventSystem.h"
#include "engine/ui/visuals/Group.h"

namespace engine::ui {

bool Control::IsInteractable() const {
  for (const Object* object = &Owner(); object && interactable; object = object->Parent()) {
    const auto* group = object->Get<Group>();
    if (group && group->IsEnabled() && !group->interactable) return false;
  }
  return interactable;
}

ControlState Control::State() const {
  if (pose) return *pose;
  if (!IsInteractable()) return ControlState::Disabled;
  const bool hovered = PerWorld<EventSystem>().IsPointerInside(Owner());
  if (held_ && (hovered || Handles(EventKind::Drag))) return ControlState::Pressed;
  return hovered ? ControlState::Hover : ControlState::Normal;
}

bool Control::Handles(EventKind kind) const {
  using enum EventKind;
  return kind == Down || kind == Up || kind == Click || kind == Select || kind == Deselect || kind == Submit;
}

void Control::OnEvent(EventKind kind, const Event& event) {
  if (event.button != PointerButton::Left) return;
  if (kind == EventKind::Down || kind == EventKind::Up) held_ = kind == EventKind::Down;
  if (IsInteractable() || kind == EventKind::Deselect) React(kind, event);
}

}  // namespace engine::ui
