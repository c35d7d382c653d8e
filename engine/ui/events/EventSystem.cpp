#include "engine/ui/events/EventSystem.h"

#include "engine/core/Clock.h"
#include "engine/core/Device.h"
#include "engine/input/Input.h"
#include "engine/scene/World.h"
#include "engine/ui/Canvases.h"
#include "engine/ui/controls/InputField.h"
#include "engine/ui/controls/WindowFrame.h"
#include "engine/ui/events/ClickReach.h"
#include "engine/ui/events/Surprise.h"

namespace engine::ui {
namespace {

constexpr std::pair<Key, PointerButton> kMouseButtons[] = {
    {Key::Mouse0, PointerButton::Left}, {Key::Mouse1, PointerButton::Right}, {Key::Mouse2, PointerButton::Middle}};

struct KeyMeaning {
  Key key = Key::None;
  EventKind kind = EventKind::Move;
  Vec2 direction{};
};
constexpr KeyMeaning kKeyMeanings[] = {
    {Key::LeftArrow, EventKind::Move, {-1, 0}}, {Key::RightArrow, EventKind::Move, {1, 0}},
    {Key::DownArrow, EventKind::Move, {0, -1}}, {Key::UpArrow, EventKind::Move, {0, 1}},
    {Key::Return, EventKind::Submit},           {Key::KeypadEnter, EventKind::Submit},
    {Key::Escape, EventKind::Cancel},
};

// kAway is the place of the mouse once a finger has touched the screen, until the mouse itself moves. The system moves
// the mouse along with the first finger, so otherwise a widget would stay hovered where the finger has lifted.
constexpr Vec2 kAway{-1, -1};

bool MouseStirs() {
  const auto isButton = [](const KeyEvent& change) {
    return std::ranges::any_of(kMouseButtons, [&](const auto& button) { return button.first == change.key; });
  };
  return Input::PointerDelta() != Vec2{} || Input::Wheel() != Vec2{} ||
         std::ranges::any_of(Input::KeyEvents(), isButton);
}

// LatestClick recognises a click that follows so soon on the one before that it was meant for the same thing, but would
// hit something else, because the first one has opened or closed a window: the second half of a double click, or one
// click too many at the end of a talk. But a row of a list may have taken the place of the row that was clicked: that
// one may be clicked at once.
struct LatestClick {
  Ref<Object> taker;
  Ref<WindowFrame> window;
  std::string name{};
  Vec2 position{};
  double at = -1;

  bool IsRepeatedOn(Object* hit, Vec2 point) const {
    if (Clock::RealTime() - at > kInOneGo || Distance(point, position) > ClickReach()) return false;
    const Object* next = HandlerAt(hit, EventKind::Click);
    if (!next) return !taker || !IsShown(*taker);
    return next != taker && (next->name != name || next->GetAbove<WindowFrame>() != window);
  }
};

size_t IndexOf(PointerButton button) {
  return static_cast<size_t>(button);
}

// HoverListenersAbove returns the listeners on the object and all above it, the outermost first, because a pointer on a
// child is on its parents, too.
std::vector<Ref<Object>> HoverListenersAbove(Object* hit) {
  std::vector<Ref<Object>> listeners;
  for (const EventKind kind : {EventKind::Exit, EventKind::Enter}) {
    for (Object* object = HandlerAt(hit, kind); object; object = HandlerAt(object->Parent(), kind))
      listeners.insert(listeners.begin(), object);
  }
  return listeners;
}

}  // namespace

// ClickReach grows with the screen's resolution: a fingertip rolls over the same part of the picture on every screen,
// and so over more pixels where they are finer.
float ClickReach() {
  const float fineness = std::min(float(Device::ScreenWidth()) / 1280, float(Device::ScreenHeight()) / 720);
  return EventSystem::kDragThreshold * std::max(1.0f, fineness);
}

EventSystem::EventSystem() {
  World::Current().At(Stage::PointerEvents, Act<&EventSystem::Run>(this));
}

void EventSystem::AddHitTester(Ref<HitTester> tester) {
  std::erase_if(testers_, [&](const Ref<HitTester>& other) { return !other || other == tester; });
  testers_.push_back(tester);
}

Hit EventSystem::HitAt(Vec2 screenPoint) {
  auto* canvases = PerWorldIfMade<Canvases>();
  if (Object* widget = canvases ? canvases->HitAt(screenPoint) : nullptr) {
    return {widget, {screenPoint.x, screenPoint.y, 0}};
  }
  Hit nearest;
  for (const Ref<HitTester>& tester : testers_) {
    const auto* component = dynamic_cast<Component*>(tester.Get());
    const auto hit = component && component->IsRunning() ? tester->HitTest(screenPoint) : std::nullopt;
    if (hit && (!nearest.object || hit->distance < nearest.distance)) nearest = *hit;
  }
  return nearest;
}

// A press on a widget counts as over the UI until it is released, wherever the pointer has been dragged.
bool EventSystem::IsPointerOverUi() const {
  const auto isWidget = [](const Ref<Object>& object) { return object && object->Get<Rectangle>(); };
  const auto holdsWidget = [&](const Press& press) { return isWidget(press.pressed) || isWidget(press.dragged); };
  return std::ranges::any_of(pointers_, [&](const Pointer& pointer) {
    return isWidget(pointer.hit) || std::ranges::any_of(pointer.presses, holdsWidget);
  });
}

bool EventSystem::IsPointerInside(const Object& object) const {
  const auto inside = [&](const Pointer& pointer) { return pointer.hit && pointer.hit->IsInside(object); };
  return std::any_of(pointers_.begin(), pointers_.end(), inside);
}

bool EventSystem::IsPressed(const Object& object) const {
  const auto isOnIt = [&](const Press& press) { return press.clickable && press.clickable->IsInside(object); };
  return std::ranges::any_of(pointers_,
                             [&](const Pointer& pointer) { return std::ranges::any_of(pointer.presses, isOnIt); });
}

bool EventSystem::HearsClickAt(Vec2 screenPoint) {
  Object* hit = HitAt(screenPoint).object;
  return !IgnoresPresses(hit) && !PerWorld<LatestClick>().IsRepeatedOn(hit, screenPoint);
}

void EventSystem::Select(Object* object) {
  if (selected_ == object) return;
  Send(std::exchange(selected_, object).Get(), EventKind::Deselect, {});
  if (selected_ == object) Send(object, EventKind::Select, {});
}

bool EventSystem::IsTyping() const {
  const auto* field = selected_ ? selected_->Get<InputField>() : nullptr;
  return field && field->IsEditing();
}

void EventSystem::CancelClick(const Event& event) {
  for (Pointer& pointer : pointers_) {
    if (pointer.finger == event.finger) pointer.presses[IndexOf(event.button)].clickable = nullptr;
  }
}

void EventSystem::Run() {
  if (!enabled) return;
  const CausedByPlayer pressing(true);
  std::erase_if(pointers_, [](const Pointer& pointer) { return pointer.finger >= 0 && !pointer.presses[0].down; });
  if (Input::Touches().empty()) {
    RunMouse();
  } else {
    RunTouches();
  }
  RunKeys();
}

void EventSystem::RunMouse() {
  Pointer& mouse = pointers_.front();
  if (mouse.position == kAway) {
    if (!MouseStirs()) return;
    mouse.position = Input::PointerPosition();
  }
  MoveTo(mouse, Input::PointerPosition());
  for (const auto& [key, button] : kMouseButtons) {
    Drag(mouse, button);
    for (const KeyEvent& change : Input::KeyEvents()) {
      if (change.key == key && change.down) PressDown(mouse, button);
      if (change.key == key && !change.down) Release(mouse, button);
    }
    if (!Input::IsHeld(key)) Release(mouse, button);  // The button went up in a frame without RunMouse.
  }
  if (Input::Wheel() == Vec2{}) return;
  Event event = EventOf(mouse);
  event.scroll = Input::Wheel();
  Send(HandlerAt(mouse.hit.Get(), EventKind::Scroll), EventKind::Scroll, event);
}

// A finger that lifts is kept until the next frame, so that IsPointerOverUi still holds for its tap.
void EventSystem::RunTouches() {
  // takesHoldNow is true if something to drag, such as a stick, has come up under a finger that was already down, for
  // example on a loading screen that is gone. No button is pressed in this way.
  const auto takesHoldNow = [this](const Pointer& finger) {
    const Press& press = finger.presses[0];
    const auto isThere = [](const Ref<Object>& object) { return object && IsShown(*object); };
    Object* hit = !press.down || isThere(press.pressed) || isThere(press.dragged) ? nullptr : finger.hit.Get();
    const Object *held = HandlerAt(hit, EventKind::Drag), *button = HandlerAt(hit, EventKind::Click);
    return held && (!button || button == held) && held == HandlerAt(HitAt(press.position).object, EventKind::Drag);
  };
  Hover(pointers_.front(), {});
  pointers_.front().position = kAway;
  for (const Touch& touch : Input::Touches()) {
    auto finger = std::find_if(pointers_.begin(), pointers_.end(),
                               [&](const Pointer& pointer) { return pointer.finger == touch.finger; });
    if (finger == pointers_.end()) finger = pointers_.insert(finger, {touch.finger, touch.position});
    MoveTo(*finger, touch.position);
    const bool isLate = takesHoldNow(*finger);
    if (isLate) Release(*finger, PointerButton::Left);
    if (!finger->presses[0].down) PressDown(*finger, PointerButton::Left);
    if (isLate) finger->presses[0].clickable = nullptr;
    Drag(*finger, PointerButton::Left);
    if (touch.phase != TouchPhase::Ended) continue;
    Release(*finger, PointerButton::Left);
    const Ref<Object> last = finger->hit;
    Hover(*finger, {});
    finger->hit = last;
  }
}

void EventSystem::RunKeys() {
  if (selected_ && !IsShown(*selected_)) Select(nullptr);
  const bool typing = IsTyping();
  Send(Selected(), EventKind::UpdateSelected, {});
  if (typing) return;
  for (const KeyEvent& change : Input::KeyEvents()) {
    for (const KeyMeaning& meaning : kKeyMeanings) {
      const bool counts = change.down && (!change.repeat || meaning.kind == EventKind::Move);
      const bool used = !change.repeat && !Input::WentDown(change.key);
      if (counts && !used && change.key == meaning.key)
        Send(Selected(), meaning.kind, {.direction = meaning.direction});
    }
  }
}

void EventSystem::MoveTo(Pointer& pointer, Vec2 position) {
  pointer.delta = position - std::exchange(pointer.position, position);
  Hover(pointer, HitAt(position));
}

void EventSystem::Hover(Pointer& pointer, const Hit& hit) {
  pointer.hit = hit.object;
  pointer.worldPoint = hit.worldPoint;
  std::vector<Ref<Object>>& entered = pointer.entered;
  for (size_t i = entered.size(); i-- > 0;) {
    const Ref<Object> object = entered[i];
    if (object && pointer.hit && pointer.hit->IsInside(*object)) continue;
    entered.erase(entered.begin() + static_cast<ptrdiff_t>(i));
    Send(object.Get(), EventKind::Exit, EventOf(pointer));
  }
  for (const Ref<Object>& listener : HoverListenersAbove(pointer.hit.Get())) {
    if (std::find(entered.begin(), entered.end(), listener) != entered.end()) continue;
    entered.push_back(listener);
    Send(listener.Get(), EventKind::Enter, EventOf(pointer));
  }
}

void EventSystem::PressDown(Pointer& pointer, PointerButton button) {
  const bool isLeft = button == PointerButton::Left;
  Object* hit = pointer.hit.Get();
  if (IgnoresPresses(hit) || (isLeft && PerWorld<LatestClick>().IsRepeatedOn(hit, pointer.position))) hit = nullptr;
  Press& press = pointer.presses[IndexOf(button)];
  press = {.down = true,
           .position = pointer.position,
           .pressed = HandlerAt(hit, EventKind::Down),
           .clickable = HandlerAt(hit, EventKind::Click),
           .dragged = HandlerAt(hit, EventKind::Drag)};
  if (!press.pressed) press.pressed = HandlerAt(hit, EventKind::Up);
  if (!press.pressed) press.pressed = press.clickable;
  if (!press.pressed) press.pressed = hit;  // a bare plate also keeps the press from the scene
  if (!press.dragged) press.dragged = HandlerAt(hit, EventKind::BeginDrag);

  if (isLeft) {
    Object* handler = HandlerAt(hit, EventKind::Select);
    const auto* control = handler ? handler->Get<Control>() : nullptr;
    Select(control && !control->TakesKeys() ? nullptr : handler);
  }
  Send(press.pressed.Get(), EventKind::Down, EventOf(pointer, button));
  Send(press.dragged.Get(), EventKind::PotentialDrag, EventOf(pointer, button));
}

void EventSystem::Drag(Pointer& pointer, PointerButton button) {
  Press& press = pointer.presses[IndexOf(button)];
  if (!press.dragged || pointer.delta == Vec2{}) return;
  if (!press.dragging) {
    if (Distance(pointer.position, press.position) < ClickReach()) return;
    press.dragging = true;
    Send(press.dragged.Get(), EventKind::BeginDrag, EventOf(pointer, button));
    if (press.pressed != press.dragged) {
      Send(std::exchange(press.pressed, nullptr).Get(), EventKind::Up, EventOf(pointer, button));
      press.clickable = nullptr;
    }
  }
  Send(press.dragged.Get(), EventKind::Drag, EventOf(pointer, button));
}

void EventSystem::Release(Pointer& pointer, PointerButton button) {
  const Event event = EventOf(pointer, button);
  const Press press = std::exchange(pointer.presses[IndexOf(button)], {});
  if (!press.down) return;
  Send(press.pressed.Get(), EventKind::Up, event);
  const bool isThere = press.clickable && IsShown(*press.clickable);  // a click in this same frame may have hidden it
  const bool overIt = isThere && press.clickable == HandlerAt(event.hit.Get(), EventKind::Click);
  // A press that has not moved is meant for the widget that was pressed, even if a list has grown or a notice has come
  // up under the pointer since.
  const bool rested = isThere && event.position == press.position;
  if (overIt || rested) {
    if (button == PointerButton::Left)
      PerWorld<LatestClick>() = {press.clickable, press.clickable->GetAbove<WindowFrame>(), press.clickable->name,
                                 event.position, Clock::RealTime()};
    Send(press.clickable.Get(), EventKind::Click, event);
  } else if (press.dragging) {
    Send(HandlerAt(event.hit.Get(), EventKind::Drop), EventKind::Drop, event);
  }
  if (press.dragging) Send(press.dragged.Get(), EventKind::EndDrag, event);
}

Event EventSystem::EventOf(const Pointer& pointer, PointerButton button) {
  const Press& press = pointer.presses[IndexOf(button)];
  return {.position = pointer.position,
          .delta = pointer.delta,
          .pressPosition = press.position,
          .button = button,
          .finger = pointer.finger,
          .dragging = press.dragging,
          .hit = pointer.hit,
          .worldPoint = pointer.worldPoint,
          .pressed = press.pressed,
          .dragged = press.dragged};
}

}  // namespace engine::ui
