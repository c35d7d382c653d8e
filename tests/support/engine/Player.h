// Operates windows as a player does: through the pointer and the keys, so that whatever covers a widget gets in the
// way.
#pragma once
#include <string>
#include <string_view>

#include "engine/input/Key.h"
#include "engine/ui/WidgetSearch.h"

namespace engine::ui {

// Each call runs the frames it needs.
class Player : public WidgetSearch {
 public:
  // How long the frames last that these calls run: a sixtieth, or what somebody has set for a slower machine.
  static double& SecondsPerFrame();
  // Then a press goes down and up within one frame.
  static bool FramesOutlastPresses();

  // Waits for a button that is locked until an answer comes. Throws, and says why, if the click would be lost.
  static void Click(std::string_view widget);
  // Whether a click on it would do anything now; throws if there is no such widget.
  static bool CanPress(std::string_view widget);
  // Clicks the field and replaces its text.
  static void Type(std::string_view widget, const std::string& text);

  static void MoveTo(Vec2 screenPoint);
  static void ClickAt(Vec2 screenPoint);
  static void Drag(Vec2 from, Vec2 to);
  static void Hold(Key key, bool down);
  static void Press(Key key, Key modifier = Key::None);
  static void Type(const std::string& text);
};

}  // namespace engine::ui
