// A Scrollbar is a handle that slides along its parent. The value is 0 at the left or the bottom.
#pragma once
#include "engine/ui/controls/Control.h"

namespace engine::ui {

class Scrollbar final : public Control {
 public:
  Signal<float> changed;  // Raised inside the call, on a real change only.
  bool horizontal = false;
  Ref<Rectangle> handle;
  FIELDS(Scrollbar, value, size, horizontal, handle)

  float Value() const { return value; }
  void SetValue(float share);

  // Size is the handle's share of the track.
  float Size() const { return size; }
  void SetSize(float share);

  bool Handles(EventKind kind) const override { return kind == EventKind::Drag || Control::Handles(kind); }
  void OnEnabled() override { Show(); }

 private:
  void React(EventKind kind, const Event& event) override;
  void Show();
  Axis Along() const { return horizontal ? kAcross : kUp; }

  float value = 0;
  float size = 0.2f;
  float grip_ = 0;  // From the handle's lower end to the point where it was grabbed, as a share of the track.
};

}  // namespace engine::ui
