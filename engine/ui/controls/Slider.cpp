/*
 * Holds a value between two limits and shows it as a bar's fill and a knob's place. The pointer
 * and direction keys both end in SetValue, which rounds, clamps, redraws and then raises the
 * signal. FromStart lets the same code serve bars that fill the other way.
 */
#include "engine/ui/controls/Slider.h"

#include "engine/scene/TypeTable.h"

namespace engine::ui {

void Slider::SetValue(float wanted) {
  if (wholeNumbers) wanted = std::round(wanted);
  // If the upper limit lies below the lower one, the lower one is taken.
  wanted = wanted > min ? std::min(wanted, std::max(min, max)) : min;
  const bool differs = std::exchange(value, wanted) != wanted;
  // Runs even for an unchanged value, since SetLimits can change its share of the range.
  Show();
  if (differs) changed.Raise(wanted);
}

void Slider::SetLimits(float lower, float upper) {
  min = lower;
  max = upper;
  SetValue(value);
}

bool Slider::Handles(EventKind kind) const {
  return interactable && (kind == EventKind::Drag || kind == EventKind::Move || Control::Handles(kind));
}

void Slider::React(EventKind kind, const Event& event) {
  if (kind == EventKind::Move) {
    const float step = wholeNumbers ? 1 : (max - min) / 10;
    // For a bar that fills to the left or down, the last factor is -1, so a move in the direction
    // of filling raises the value.
    SetValue(value + step * On(event.direction, Along()) * (FromStart(1) - FromStart(0)));
  }
  if (kind != EventKind::Down && kind != EventKind::Drag) return;
  const Rectangle& track = knob ? *knob->ParentRectangle() : Box();
  const Area area = track.LocalArea();
  if (const auto point = track.ScreenToLocal(event.position)) {
    SetNormalizedValue(FromStart(InverseLerp(On(area.min, Along()), On(area.max, Along()), On(*point, Along()))));
  }
}

void Slider::Show() {
  if (bar) bar->SetFill(NormalizedValue());
  if (!knob) return;
  Vec2 low = knob->AnchorMin();
  Vec2 high = knob->AnchorMax();
  // Only the anchors along the slider change; those across it are kept.
  On(low, Along()) = On(high, Along()) = FromStart(NormalizedValue());
  knob->SetAnchors(low, high);
}

Axis Slider::Along() const {
  return bar && (bar->fillWay == FillWay::Up || bar->fillWay == FillWay::Down) ? kUp : kAcross;
}

// FromStart turns a share of the range into one of the track, and back.
float Slider::FromStart(float share) const {
  return bar && (bar->fillWay == FillWay::Left || bar->fillWay == FillWay::Down) ? 1 - share : share;
}

TYPES(Slider);

}  // namespace engine::ui
