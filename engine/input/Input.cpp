#include "engine/input/Input.h"

#include <algorithm>
#include <bitset>

#include "engine/scene/World.h"

namespace engine {
namespace {

using Keys = std::bitset<kKeyCount>;

bool Has(const Keys& keys, Key key) {
  return key > Key::None && int(key) < kKeyCount && keys[size_t(key)];
}

void Lift(Touch& touch) {
  if (touch.phase == TouchPhase::Began)
    touch.hasLifted = true;
  else
    touch.phase = TouchPhase::Ended;
}

struct Snapshot {
  Keys held;
  Keys wentDown;
  Keys wentUp;
  std::vector<KeyEvent> events;
  std::string text;
  Vec2 pointer;
  Vec2 pointerDelta;
  Vec2 wheel;
  std::vector<Touch> touches;
};

struct InputState {
  InputState() { World::Current().At(Stage::Input, Act<&InputState::BeginFrame>(this)); }

  // What lasts goes on into the frame after; what happened once does not.
  void BeginFrame() {
    next.pointerDelta = next.pointer - now.pointer;
    taken &= ~(now.wentUp | next.wentDown);
    now = std::move(next);
    next = {.held = now.held, .pointer = now.pointer};
    for (const Touch& touch : now.touches)
      if (touch.phase != TouchPhase::Ended)
        next.touches.push_back(
            {touch.finger, touch.position, {}, touch.hasLifted ? TouchPhase::Ended : TouchPhase::Stationary});
  }

  Snapshot now;
  Snapshot next;
  Keys taken;  // until they go down anew
  CursorImage cursor;
  std::string clipboard;
  std::string (*readClipboard)() = nullptr;
  void (*writeClipboard)(const std::string&) = nullptr;
};

const Snapshot& Now() {
  return PerWorld<InputState>().now;
}

Snapshot& Next() {
  return PerWorld<InputState>().next;
}

}  // namespace

bool Input::IsHeld(Key key) {
  return Has(Now().held, key) && !Has(PerWorld<InputState>().taken, key);
}

bool Input::WentDown(Key key) {
  return Has(Now().wentDown, key);
}

bool Input::WentUp(Key key) {
  return Has(Now().wentUp, key) && !Has(PerWorld<InputState>().taken, key);
}

void Input::Take(Key key) {
  if (!WentDown(key)) return;
  auto& input = PerWorld<InputState>();
  input.now.wentDown.reset(size_t(key));
  input.taken.set(size_t(key));
}

bool Input::AnyKeyWentDown() {
  return Now().wentDown.any();
}

const std::vector<KeyEvent>& Input::KeyEvents() {
  return Now().events;
}

const std::string& Input::TypedText() {
  return Now().text;
}

Vec2 Input::PointerPosition() {
  return Now().pointer;
}

Vec2 Input::PointerDelta() {
  return Now().pointerDelta;
}

Vec2 Input::Wheel() {
  return Now().wheel;
}

const std::vector<Touch>& Input::Touches() {
  return Now().touches;
}

const CursorImage& Input::Cursor() {
  return PerWorld<InputState>().cursor;
}

void Input::SetCursor(CursorImage cursor) {
  PerWorld<InputState>().cursor = std::move(cursor);
}

std::string Input::Clipboard() {
  const InputState& state = PerWorld<InputState>();
  return state.readClipboard ? state.readClipboard() : state.clipboard;
}

void Input::SetClipboard(const std::string& text) {
  InputState& state = PerWorld<InputState>();
  state.clipboard = text;
  if (state.writeClipboard) state.writeClipboard(text);
}

void Input::ConnectClipboard(std::string (*read)(), void (*write)(const std::string&)) {
  PerWorld<InputState>().readClipboard = read;
  PerWorld<InputState>().writeClipboard = write;
}

void Input::FeedKey(Key key, bool down, bool repeat) {
  if (key <= Key::None || int(key) >= kKeyCount) return;
  Snapshot& next = Next();
  if (Has(next.held, key) != down)
    (down ? next.wentDown : next.wentUp).set(size_t(key));
  else if (!repeat)
    return;
  next.held[size_t(key)] = down;
  const bool shift = Has(next.held, Key::LeftShift) || Has(next.held, Key::RightShift);
  const bool control = Has(next.held, Key::LeftControl) || Has(next.held, Key::RightControl);
  next.events.push_back({key, down, repeat, shift, control, next.text.size()});
}

void Input::FeedText(std::string text) {
  Next().text += text;
}

void Input::FeedPointer(Vec2 position) {
  Next().pointer = position;
}

void Input::FeedWheel(Vec2 notches) {
  Next().wheel += notches;
}

void Input::FeedTouch(int finger, Vec2 position, TouchPhase phase) {
  for (Touch& touch : Next().touches) {
    if (touch.finger != finger || touch.phase == TouchPhase::Ended || touch.hasLifted) continue;
    touch.delta += position - std::exchange(touch.position, position);
    if (phase == TouchPhase::Ended)
      Lift(touch);
    else if (touch.phase != TouchPhase::Began)
      touch.phase = phase;
    return;
  }
  if (phase == TouchPhase::Began) Next().touches.push_back({finger, position, {}, phase});
}

void Input::FeedReleaseOfAll() {
  for (int key = 0; key < kKeyCount; ++key) FeedKey(Key(key), false);
  std::ranges::for_each(Next().touches, Lift);
}

}  // namespace engine
