// Drag and pinch, from this frame's touches or the mouse.
#include "engine/input/Gestures.h"

#include "engine/input/Input.h"

namespace engine {
namespace {

std::vector<Vec2> Fingers() {
  std::vector<Vec2> fingers;
  for (const Touch& touch : Input::Touches()) {
    if (touch.phase != TouchPhase::Ended) fingers.push_back(touch.position);
  }
  return fingers;
}

}  // namespace

std::optional<Vec2> DragRecognizer::PressedPoint() const {
  const std::vector<Vec2> fingers = Fingers();
  if (exclusive && fingers.size() > 1) return std::nullopt;
  if (!fingers.empty()) return fingers.front();
  if (Input::IsHeld(Key::Mouse0)) return Input::PointerPosition();
  return std::nullopt;
}

void DragRecognizer::OnFrame() {
  const std::optional<Vec2> point = PressedPoint();
  if (!point) return End();
  if (!last_) last_ = point;
  if (!dragging_ && Distance(*last_, *point) < threshold) return;
  Report(std::exchange(dragging_, true) ? GestureState::InProgress : GestureState::Started, *point);
}

void DragRecognizer::End() {
  if (std::exchange(dragging_, false)) Report(GestureState::Ended, *last_);
  last_.reset();
}

void DragRecognizer::Report(GestureState state, Vec2 position) {
  const DragGesture gesture{state, position, position - *last_};
  last_ = position;
  for (GestureListener* listener : Owner().GetAll<GestureListener>()) listener->OnDrag(gesture);
}

void PinchRecognizer::OnFrame() {
  float spread = Input::Wheel().y * pixelsPerNotch;
  if (const std::vector<Vec2> fingers = Fingers(); fingers.size() >= 2) {
    const float gap = Distance(fingers[0], fingers[1]);
    spread += gap - gap_.value_or(gap);
    gap_ = gap;
  } else {
    gap_.reset();
  }
  if (spread == 0) return;
  for (GestureListener* listener : Owner().GetAll<GestureListener>()) listener->OnPinch(spread);
}

}  // namespace engine
