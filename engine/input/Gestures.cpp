/*
 * Turns the touches of each frame into drags and pinches. Each recognizer asks its own FreePresses
 * for the presses that began beside widgets, compares them with what it remembers, and reports to
 * the listeners on its owner. Disabling forgets the presses, so a finger that is still down counts
 * again only after it has been lifted and put down anew.
 */
#include "engine/input/Gestures.h"

#include "engine/core/Device.h"
#include "engine/core/PerWorld.h"
#include "engine/input/Input.h"
#include "engine/scene/TypeTable.h"
#include "engine/ui/Canvases.h"

namespace engine {
namespace {

constexpr int kMouse = -1;

// Standard converts pixels of the window to those of a screen of 1920 x 1080. The picture keeps that shape, and a thing
// that is dragged has to stay under the finger on every screen.
template <class Length>
Length Standard(Length pixels) {
  // The greater ratio belongs to the tighter side: a window of 2560 x 1080 gives 0.75 and 1, so
  // its pixels count as they are.
  return pixels * std::max(1920.0f / float(Device::ScreenWidth()), 1080.0f / float(Device::ScreenHeight()));
}

bool IsOnWidget(Vec2 point) {
  auto* canvases = PerWorldIfMade<ui::Canvases>();
  return canvases && canvases->HitAt(point);
}

std::vector<Touch> TouchesOrMouse() {
  // Real touches win over the mouse. A released button simply vanishes from the list and is never
  // reported as Ended.
  if (!Input::Touches().empty() || !Input::IsHeld(Key::Mouse0)) return Input::Touches();
  const TouchPhase phase = Input::WentDown(Key::Mouse0) ? TouchPhase::Began : TouchPhase::Moved;
  return {{kMouse, Input::PointerPosition(), Input::PointerDelta(), phase}};
}

}  // namespace

std::vector<Vec2> FreePresses::Follow() {
  const std::vector<int> known = std::exchange(fingers_, {});
  std::vector<Vec2> points;
  for (const Touch& touch : TouchesOrMouse()) {
    // Widgets matter only where a press begins, so a drag may pass over one later. A finger
    // missing from this frame's touches drops out, because fingers_ is rebuilt from them.
    const bool isFree = touch.phase == TouchPhase::Began ? !IsOnWidget(touch.position)
                                                         : std::count(known.begin(), known.end(), touch.finger) > 0;
    if (!isFree || touch.phase == TouchPhase::Ended) continue;
    fingers_.push_back(touch.finger);
    points.push_back(touch.position);
  }
  return points;
}

void DragRecognizer::OnFrame() {
  const std::vector<Vec2> points = presses_.Follow();
  // End also clears last_, so a finger that remains after a second one ended the drag must cross
  // the threshold again.
  if (points.empty() || (exclusive && points.size() > 1)) return End();
  const Vec2 point = points.front();
  if (!last_) last_ = point;
  // Until the drag starts, last_ stays where the press began. With a threshold of 8 and 3 pixels a
  // frame, the third frame starts the drag, and its delta covers all 9.
  if (!dragging_ && Distance(*last_, point) < threshold) return;
  Report(std::exchange(dragging_, true) ? GestureState::InProgress : GestureState::Started, point);
}

void DragRecognizer::OnDisabled() {
  presses_.Forget();
  End();
}

void DragRecognizer::End() {
  // The final report repeats the last position, so its delta is zero.
  if (std::exchange(dragging_, false)) Report(GestureState::Ended, *last_);
  last_.reset();
}

void DragRecognizer::Report(GestureState state, Vec2 position) {
  const DragGesture gesture{state, position, Standard(position - *last_)};
  last_ = position;
  for (GestureListener* listener : Owner().GetAll<GestureListener>()) listener->OnDrag(gesture);
}

void PinchRecognizer::OnFrame() {
  float spread = Input::Wheel().y * pixelsPerNotch;
  // Only the wheel is dropped over a widget; the fingers below must still be followed in every
  // frame.
  if (spread != 0 && IsOnWidget(Input::PointerPosition())) spread = 0;
  if (const std::vector<Vec2> fingers = presses_.Follow(); fingers.size() >= 2) {
    const float gap = Distance(fingers[0], fingers[1]);
    // The first frame with two fingers has no earlier gap and adds 0.
    spread += Standard(gap - gap_.value_or(gap));
    gap_ = gap;
  } else {
    // Otherwise the next pair of fingers would be measured against the gap of this one.
    gap_.reset();
  }
  if (spread == 0) return;
  for (GestureListener* listener : Owner().GetAll<GestureListener>()) listener->OnPinch(spread);
}

void PinchRecognizer::OnDisabled() {
  presses_.Forget();
  gap_.reset();
}

TYPES(DragRecognizer, PinchRecognizer);

}  // namespace engine
