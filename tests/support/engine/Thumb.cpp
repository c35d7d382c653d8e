#include "tests/support/engine/Thumb.h"

#include <thread>

#include "engine/core/Log.h"
#include "engine/scene/World.h"
#include "engine/ui/events/EventSystem.h"
#include "tests/support/engine/Player.h"

namespace engine::ui {
namespace {

constexpr double kFrame = 1.0 / 60;
constexpr int kFramesOfATap = 6, kMostNaps = 5000;

}  // namespace

void Thumb::Tap(std::string_view widget) {
  Log::Info("tap: {}", widget);
  for (int naps = 0; !Player::CanPress(widget); ++naps) {
    if (naps == kMostNaps) throw std::runtime_error(fmt::format("\"{}\" stays disabled", widget));
    std::this_thread::sleep_for(std::chrono::milliseconds(1));  // the answer comes from another thread
    World::Current().Frame(0.001);
  }
  while (!PerWorld<EventSystem>().HearsClickAt(Player::PointToClick(widget))) World::Current().Frame(kFrame);
  Thumb thumb;
  thumb.Press(widget);
  for (int frame = 0; frame < kFramesOfATap; ++frame) World::Current().Frame(kFrame);
  thumb.Lift();
}

void Thumb::Press(Vec2 screenPoint) {
  place_ = screenPoint;
  Feed(TouchPhase::Began);
}

void Thumb::Press(std::string_view widget) {
  Press(Player::PointToClick(widget));
}

void Thumb::SlideTo(Vec2 screenPoint) {
  constexpr int kSteps = 20;
  const Vec2 from = place_;
  for (int step = 1; step <= kSteps; ++step) {
    place_ = Lerp(from, screenPoint, float(step) / kSteps);
    Feed(TouchPhase::Moved);
  }
}

void Thumb::Lift() {
  Feed(TouchPhase::Ended);
}

// Feed also moves the mouse, because the system moves it along with the first finger.
void Thumb::Feed(TouchPhase phase) {
  Input::FeedTouch(finger_, place_, phase);
  if (finger_ == 0) Input::FeedPointer(place_);
  if (finger_ == 0 && phase != TouchPhase::Moved) Input::FeedKey(Key::Mouse0, phase == TouchPhase::Began);
  World::Current().Frame(kFrame);
}

}  // namespace engine::ui
