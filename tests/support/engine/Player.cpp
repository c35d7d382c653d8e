#include "tests/support/engine/Player.h"

#include <chrono>
#include <thread>

#include "engine/core/Log.h"
#include "engine/input/Input.h"
#include "engine/scene/World.h"
#include "engine/ui/Canvases.h"
#include "engine/ui/controls/Control.h"
#include "engine/ui/events/EventSystem.h"
#include "engine/ui/events/Surprise.h"

namespace engine::ui {
namespace {

constexpr int kDragSteps = 8;

struct Pace {
  double secondsPerFrame = 1.0 / 60;
};

void Frame() {
  World::Current().Frame(Player::SecondsPerFrame());
}

Object* TakerAt(Vec2 point) {
  return HandlerAt(PerWorld<EventSystem>().HitAt(point).object, EventKind::Click);
}

bool TakesClicks(const Object& taker) {
  const auto* control = taker.Get<Control>();
  return IsShown(taker) && (!control || control->IsInteractable());
}

// PointOnceItIsFree waits in real time, because the answer that unlocks a button comes from another thread.
Vec2 PointOnceItIsFree(std::string_view widget) {
  using namespace std::chrono;
  constexpr milliseconds kNap(1);
  const auto end = steady_clock::now() + seconds(10);
  while (true) {
    const Vec2 point = Player::PointToClick(widget);
    const Object* taker = TakerAt(point);
    if (!PerWorld<EventSystem>().HearsClickAt(point)) {
      Frame();
      continue;
    }
    if (taker && TakesClicks(*taker)) return point;
    if (!taker) throw std::runtime_error(fmt::format("\"{}\" takes no clicks", widget));
    if (steady_clock::now() > end) throw std::runtime_error(fmt::format("\"{}\" stays disabled", widget));
    std::this_thread::sleep_for(kNap);
    World::Current().Frame(duration<double>(kNap).count());
  }
}

}  // namespace

double& Player::SecondsPerFrame() {
  return PerWorld<Pace>().secondsPerFrame;
}

bool Player::FramesOutlastPresses() {
  constexpr double kPressSeconds = 0.08;
  return SecondsPerFrame() > kPressSeconds;
}

void Player::Click(std::string_view widget) {
  Log::Info("click: {}", widget);
  const Vec2 point = PointOnceItIsFree(widget);
  const Ref<Object> taker = TakerAt(point);
  Input::FeedPointer(point);
  Hold(Key::Mouse0, true);
  if (!taker || !TakesClicks(*taker))
    throw std::runtime_error(fmt::format("\"{}\" was gone or disabled before the click had ended", widget));
  auto& events = PerWorld<EventSystem>();
  const bool wasTooLate = !events.IsPressed(*taker) && !events.HearsClickAt(point);  // another widget has covered it
  Hold(Key::Mouse0, false);
  if (wasTooLate) Click(widget);
}

bool Player::CanPress(std::string_view widget) {
  return Ref<Object>(Find(widget))->Get<Control>()->IsInteractable();
}

void Player::Type(std::string_view widget, const std::string& text) {
  Click(widget);
  Press(Key::A, Key::LeftControl);
  Press(Key::Backspace);
  Type(text);
}

void Player::MoveTo(Vec2 screenPoint) {
  Input::FeedPointer(screenPoint);
  Frame();
}

void Player::ClickAt(Vec2 screenPoint) {
  Input::FeedPointer(screenPoint);
  Hold(Key::Mouse0, true);
  Hold(Key::Mouse0, false);
}

void Player::Drag(Vec2 from, Vec2 to) {
  MoveTo(from);
  Hold(Key::Mouse0, true);
  for (int step = 1; step <= kDragSteps; ++step) MoveTo(Lerp(from, to, static_cast<float>(step) / kDragSteps));
  Hold(Key::Mouse0, false);
}

void Player::Hold(Key key, bool down) {
  Input::FeedKey(key, down);
  Frame();
}

void Player::Press(Key key, Key modifier) {
  while (IgnoresKeys()) Frame();
  Input::FeedKey(modifier, true);
  Input::FeedKey(key, true);
  if (!FramesOutlastPresses()) Frame();
  Input::FeedKey(modifier, false);
  Hold(key, false);
}

void Player::Type(const std::string& text) {
  Input::FeedText(text);
  Frame();
}

}  // namespace engine::ui
