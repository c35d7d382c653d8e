// Diagnostics draws labels, boxes, buttons, sliders and charts for developers, above all canvases. Nothing is kept:
// call its functions in every frame in which they are to be seen. Places are screen pixels from the upper left corner.
#pragma once
#include <functional>
#include <span>
#include <string_view>
#include <vector>

#include "engine/ui/Theme.h"

namespace engine::ui {

class Painter;

// There is one per world: PerWorld<Diagnostics>().
class Diagnostics {
 public:
  Diagnostics();

  void Label(const Rect& place, std::string_view text, Color color = kTextInk, float size = 16);
  void Box(const Rect& place, Color color = Color::Hex(0x1C252F, 0.92f));

  // Button returns true in the frame in which it is pressed.
  bool Button(const Rect& place, std::string_view text);

  // Slider returns the value, as the pointer has moved it.
  float Slider(const Rect& place, float value, float min, float max);

  // Chart shows the values from left to right, with `min` at the lower edge and `max` at the upper.
  void Chart(const Rect& place, std::span<const float> values, float min, float max, Color color = kTextInk);

  void Paint(Painter& painter) const;

 private:
  std::vector<std::function<void(Painter&)>> strokes_;
  Vec2 pressedAt_{};
};

}  // namespace engine::ui
