// DragKnob is how the knob of every on-screen stick follows the finger.
#pragma once

#include "engine/ui/Rectangle.h"
#include "engine/ui/events/Event.h"
#include "game/Common.h"

namespace game {

// DragKnob keeps the knob within `radius` of its place of rest, and returns how far it is from there.
inline Vec2 DragKnob(Object& object, const ui::Event& event, Vec2 rest, int radius) {
  ui::Rectangle& knob = ui::Rectangle::Of(object);
  const Vec2 wanted = knob.AnchoredPosition() + knob.ScreenToLocal(event.position).value_or(Vec2{});
  const Vec2 offset = ClampLength(wanted - rest, float(radius));
  knob.SetAnchoredPosition(rest + offset);
  return offset;
}

}  // namespace game
