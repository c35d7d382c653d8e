// Input tells which keys, pointer and touches there are in this frame. The window, or a test, feeds events in; they
// take effect in step 1 of the next frame. If frames are slow, a single one may not be able to show all events: a click
// belongs to the place where the pointer was, and a finger must come down in an earlier frame than it lifts in. Later
// events then wait for the frame after. Positions are pixels from the lower left corner.
#pragma once

#include <string>
#include <vector>

#include "engine/core/Math.h"
#include "engine/input/Key.h"

namespace engine {

struct KeyEvent {
  Key key = Key::None;
  bool down = false;
  bool repeat = false;  // the key is held and the system repeats it
  bool shift = false;
  bool control = false;
  size_t textBefore = 0;  // bytes of this frame's TypedText that were typed before this event
};

enum class TouchPhase { Began, Moved, Stationary, Ended };

struct Touch {
  int finger = 0;
  Vec2 position{};
  Vec2 delta{};
  TouchPhase phase = TouchPhase::Began;
};

// CursorImage is what the pointer looks like: a sprite's name, or the system's arrow if that is empty.
struct CursorImage {
  std::string sprite{};
  Vec2 hotspot{};  // pixels from its upper left corner
  bool operator==(const CursorImage&) const = default;
};

class Input {
 public:
  // A tap that is shorter than a frame both went down and went up in that frame.
  static bool IsHeld(Key key);
  static bool WentDown(Key key);
  static bool WentUp(Key key);
  // Take uses up a press: code that asks later does not find that the key went down, is held or comes up.
  static void Take(Key key);
  static bool AnyKeyWentDown();
  static const std::vector<KeyEvent>& KeyEvents();  // in order, mouse buttons included
  static const std::string& TypedText();            // UTF-8

  static Vec2 PointerPosition();
  static Vec2 PointerDelta();
  static Vec2 Wheel();
  static const std::vector<Touch>& Touches();  // the earliest first

  static const CursorImage& Cursor();
  static void SetCursor(CursorImage cursor);

  // The window connects the system's clipboard. Without it, copied text stays inside the game.
  static std::string Clipboard();
  static void SetClipboard(const std::string& text);
  static void ConnectClipboard(std::string (*read)(), void (*write)(const std::string&));

  static void FeedKey(Key key, bool down, bool repeat = false);
  static void FeedText(std::string text);
  static void FeedPointer(Vec2 position);
  static void FeedWheel(Vec2 notches);
  static void FeedTouch(int finger, Vec2 position, TouchPhase phase);
  static void FeedReleaseOfAll();  // the window has lost the focus
};

}  // namespace engine
