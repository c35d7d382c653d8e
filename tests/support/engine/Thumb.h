// Thumb is a finger on a phone's screen. Two of them can press two things at once.
#pragma once
#include <string_view>

#include "engine/input/Input.h"

namespace engine::ui {

// Each call runs the frames it needs.
class Thumb {
 public:
  explicit Thumb(int finger = 0) : finger_(finger) {}

  // Tap waits for a button that is locked, and releases it after the time that a tap takes.
  static void Tap(std::string_view widget);

  void Press(Vec2 screenPoint);
  void Press(std::string_view widget);
  void SlideTo(Vec2 screenPoint);
  void Lift();

 private:
  void Feed(TouchPhase phase);

  int finger_;
  Vec2 place_{};
};

}  // namespace engine::ui
