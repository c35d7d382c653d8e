/*
 * Collects input events in snapshots and hands them out one per frame. The Feed functions write
 * into the last snapshot of `coming`; at the input stage BeginFrame moves the first one to `now`,
 * from which the queries answer. Events share a snapshot until the pointer or a finger leaves the
 * place of a fresh click or touch; then a further one is opened, so that the click is seen where
 * it happened. `coming` is never left empty, which Next and BeginFrame rely on.
 */
#include "engine/input/Input.h"

#include <algorithm>
#include <bitset>
#include <deque>

#include "engine/scene/World.h"

namespace engine {
namespace {

using Keys = std::bitset<kKeyCount>;

// None and numbers outside the range count as not set, so callers need no check of their own.
bool Has(const Keys& keys, Key key) {
  return key > Key::None && int(key) < kKeyCount && keys[size_t(key)];
}

// A move of up to this distance stays in the same frame as the click or touch before it.
constexpr float kTremble = 4;  // pixels
// Events wait for at most this many frames. Otherwise the answers to fast clicks on a slow machine would come ever
// later.
constexpr size_t kMostWaiting = 3;

// A key pressed and released between two frames is in both wentDown and wentUp, while held tells
// how it ended.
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
  std::optional<Vec2> clickedAt{};  // where a mouse button last went down or up

  // Next returns the start of the frame after this one: what is held stays, what happened once does not.
  Snapshot Next() const {
    Snapshot next{.held = held, .pointer = pointer};
    for (const Touch& touch : touches)
      if (touch.phase != TouchPhase::Ended)
        next.touches.push_back({touch.finger, touch.position, {}, TouchPhase::Stationary});
    return next;
  }

  // Ended touches are skipped, because the same finger number may come down again within one
  // snapshot. The pointer holds until `touches` changes.
  Touch* Find(int finger) {
    const auto isDown = [=](const Touch& touch) { return touch.finger == finger && touch.phase != TouchPhase::Ended; };
    const auto found = std::ranges::find_if(touches, isDown);
    return found == touches.end() ? nullptr : &*found;
  }
};

struct InputState {
  InputState() { World::Current().At(Stage::Input, Act<&InputState::BeginFrame>(this)); }

  void BeginFrame() {
    Snapshot& next = coming.front();
    // Taken from the two final positions, so it covers all moves fed since the last frame.
    next.pointerDelta = next.pointer - now.pointer;
    // A taken key is freed only after the frame in which it went up, so WentUp stays false in that
    // frame too. Going down anew frees it at once.
    taken &= ~(now.wentUp | next.wentDown);
    now = std::move(next);
    coming.pop_front();
    // Without new events the next frame still needs what is held and where the pointer is.
    if (coming.empty()) coming.push_back(now.Next());
  }

  Snapshot now;
  std::deque<Snapshot> coming{1};  // events are fed into the last one
  Keys taken;                      // keys that Take has used up, until they go down anew
  CursorImage cursor;
  std::string clipboard;
  std::string (*readClipboard)() = nullptr;
  void (*writeClipboard)(const std::string&) = nullptr;
};

const Snapshot& Now() {
  return PerWorld<InputState>().now;
}

Snapshot& Next() {
  return PerWorld<InputState>().coming.back();
}

// Returns a fresh snapshot at the end of the queue, or the present last one when kMostWaiting are
// there already; the events then share a frame.
Snapshot& OneLater() {
  std::deque<Snapshot>& coming = PerWorld<InputState>().coming;
  if (coming.size() < kMostWaiting) coming.push_back(coming.back().Next());
  return coming.back();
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
  // A key can be taken only in the frame in which it went down. WentDown, IsHeld and WentUp then
  // deny it to later callers, while KeyEvents still lists it.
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
  // Without a connected clipboard, the text last set here is the answer.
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
  // A change of state marks the key as gone down or up. A repeat only adds an event, and a report
  // that changes nothing is dropped.
  if (Has(next.held, key) != down)
    (down ? next.wentDown : next.wentUp).set(size_t(key));
  else if (!repeat)
    return;
  next.held[size_t(key)] = down;
  if (IsMouseButton(key)) next.clickedAt = next.pointer;
  // Read after `held` was updated, so the event of pressing Shift itself already has shift set.
  const bool shift = Has(next.held, Key::LeftShift) || Has(next.held, Key::RightShift);
  const bool control = Has(next.held, Key::LeftControl) || Has(next.held, Key::RightControl);
  // The text size tells where the key falls among the typed characters: after "ab" it is 2.
  next.events.push_back({key, down, repeat, shift, control, next.text.size()});
}

void Input::FeedText(std::string text) {
  Next().text += text;
}

void Input::FeedPointer(Vec2 position) {
  // After a click at (100, 100), a move to (103, 100) stays in its snapshot and one to (110, 100)
  // opens another. That one has no clickedAt, so further moves gather there.
  const std::optional<Vec2> click = Next().clickedAt;
  const bool leavesClick = click && Distance(*click, position) > kTremble;
  (leavesClick ? OneLater() : Next()).pointer = position;
}

void Input::FeedWheel(Vec2 notches) {
  Next().wheel += notches;
}

void Input::FeedTouch(int finger, Vec2 position, TouchPhase phase) {
  Touch* touch = Next().Find(finger);
  if (!touch) {
    // A finger whose beginning was not seen is ignored until it comes down anew.
    if (phase == TouchPhase::Began) Next().touches.push_back({finger, position, {}, phase});
    return;
  }
  const bool leaves = phase == TouchPhase::Ended || Distance(touch->position, position) > kTremble;
  // A tap that begins and ends between two frames is spread over two snapshots, Began and then
  // Ended. Find succeeds there, because Next carries over every touch that has not ended.
  if (touch->phase == TouchPhase::Began && leaves) touch = OneLater().Find(finger);
  // The exchange stores the new position and yields the old one, so several moves in one frame add
  // up.
  touch->delta += position - std::exchange(touch->position, position);
  // A tremble leaves the phase at Began, or the frame would never show the start of the touch.
  if (touch->phase != TouchPhase::Began || phase == TouchPhase::Ended) touch->phase = phase;
}

void Input::FeedReleaseOfAll() {
  for (int key = 0; key < kKeyCount; ++key) FeedKey(Key(key), false);
  // A touch that began in the last snapshot ends in a further one if the queue has room, so its
  // beginning is still seen.
  for (const Touch& touch : std::vector(Next().touches)) FeedTouch(touch.finger, touch.position, TouchPhase::Ended);
}

}  // namespace engine
