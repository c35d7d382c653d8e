// A Slider is an amount between two limits. If it is not interactable and has no knob, it is a progress bar.
#pragma once
#include "engine/ui/controls/Control.h"
#include "engine/ui/visuals/Image.h"

namespace engine::ui {

class Slider final : public Control {
 public:
  Signal<float> changed;  // Raised inside the call, on a real change only.
  bool wholeNumbers = false;
  Ref<Image> bar;       // Filled up to the value. Its fill way is the slider's direction.
  Ref<Rectangle> knob;  // Travels across its parent.
  FIELDS(Slider, value, min, max, wholeNumbers, bar, knob)

  float Value() const { return value; }
  void SetValue(float wanted);

  // A normalised value is 0 at the lower limit, 1 at the upper.
  float NormalizedValue() const { return InverseLerp(min, max, value); }
  void SetNormalizedValue(float share) { SetValue(Lerp(min, max, share)); }

  float Min() const { return min; }
  float Max() const { return max; }
  void SetLimits(float lower, float upper);

  bool TakesKeys() const override { return true; }
  bool Handles(EventKind kind) const override;
  void OnEnabled() override { Show(); }

 private:
  void React(EventKind kind, const Event& event) override;
  void Show();
  Axis Along() const;
  float FromStart(float share) const;

  float value = 0;
  float min = 0;
  float max = 1;
};

}  // namespace engine::ui
