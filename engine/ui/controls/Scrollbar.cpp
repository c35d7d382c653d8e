/*
 * Keeps a value and a handle size as shares from 0 to 1 and turns them into the handle's anchors.
 * React converts the pointer's place on the track into a value; SetValue then moves the handle
 * before it tells listeners.
 */
#include "engine/ui/controls/Scrollbar.h"

#include "engine/scene/TypeTable.h"

namespace engine::ui {

void Scrollbar::SetValue(float share) {
  if (std::exchange(value, Clamp01(share)) == Clamp01(share)) return;
  Show();
  changed.Raise(value);
}

void Scrollbar::SetSize(float share) {
  size = Clamp01(share);
  Show();
}

void Scrollbar::React(EventKind kind, const Event& event) {
  // A handle that fills the track cannot travel, and the division below would be by zero.
  if ((kind != EventKind::Down && kind != EventKind::Drag) || !handle || size >= 1) return;
  const Rectangle& track = *handle->ParentRectangle();
  const auto point = track.ScreenToLocal(event.position);
  if (!point) return;
  const float at = On(*point - track.LocalArea().min, Along()) / On(track.Size(), Along());
  if (kind == EventKind::Down) {
    grip_ = at - value * (1 - size);
    // A press outside the handle centres it there: with size 0.2, a press at 0.9 gives (0.9 - 0.1)
    // / 0.8 = 1.
    if (grip_ < 0 || grip_ > size) grip_ = size / 2;
  }
  SetValue((at - grip_) / (1 - size));
}

void Scrollbar::Show() {
  if (!handle) return;
  Vec2 low{0, 0};
  Vec2 high{1, 1};
  On(low, Along()) = value * (1 - size);
  On(high, Along()) = On(low, Along()) + size;
  handle->SetAnchors(low, high);
}

TYPES(Scrollbar);

}  // namespace engine::ui
