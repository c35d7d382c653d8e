// Player operates windows as a player does: through the pointer and the keys, so that a widget can be covered by
// others.
#pragma once
#include <string>
#include <string_view>

#include "engine/input/Key.h"
#include "engine/ui/WidgetSearch.h"

namespace engine::ui {

// Each call runs the frames it needs.
class Player : public WidgetSearch {
 public:
  // SecondsPerFrame is the length of the frames that these calls run: a sixtieth, or more to play on a slower machine.
  static double& SecondsPerFrame();
  // FramesOutlastPresses is true if a frame is so long that a press goes down and up within it.
  static bool FramesOutlastPresses();

  // Click waits for a button that is locked until an answer comes. It throws, and says why, if the click would be lost.
  static void Click(std::string_view widget);
  // CanPress says whether a click on the widget would do anything now. It throws if there is no such widget.
  static bool CanPress(std::string_view widget);
  // Type clicks the field and replaces its text.
  static void Type(std::string_view widget, const std::string& text);

  static void MoveTo(Vec2 screenPoint);
  static void ClickAt(Vec2 screenPoint);
  static void Drag(Vec2 from, Vec2 to);
  static void Hold(Key key, bool down);
  static void Press(Key key, Key modifier = Key::None);
  static void Type(const std::string& text);
};

}  // namespace engine::ui
