#include "game/input/camera/Taps.h"

#include "engine/input/Input.h"
#include "engine/ui/Canvases.h"
#include "engine/ui/events/ClickReach.h"
#include "engine/ui/events/EventSystem.h"

namespace game {
namespace {

std::vector<Touch> TouchesOrClick() {
  constexpr int kMouse = -1;
  std::vector<Touch> touches = Input::Touches();
  if (!touches.empty()) return touches;
  if (Input::WentDown(Key::Mouse0)) touches.push_back({kMouse, Input::PointerPosition(), {}, TouchPhase::Began});
  if (Input::WentUp(Key::Mouse0)) touches.push_back({kMouse, Input::PointerPosition(), {}, TouchPhase::Ended});
  return touches;
}

}  // namespace

std::optional<Vec2> Taps::OfThisFrame() {
  std::optional<Vec2> tap;
  for (const Touch& touch : TouchesOrClick()) {
    const bool onWindow = PerWorld<ui::Canvases>().HitAt(touch.position);
    const bool isHeard = !onWindow && PerWorld<ui::EventSystem>().HearsClickAt(touch.position);
    if (touch.phase == TouchPhase::Began && isHeard) pressedAt_[touch.finger] = touch.position;
    if (touch.phase != TouchPhase::Ended || !pressedAt_.contains(touch.finger)) continue;
    const Vec2 from = pressedAt_.extract(touch.finger).mapped();
    if (!onWindow && Distance(touch.position, from) < ui::ClickReach()) tap = touch.position;
  }
  return tap;
}

}  // namespace game
