// A Ring is made of short bars that light up clockwise from the top as it fills: a person's work, a skill's wait, the
// day.
#pragma once
#include "engine/ui/visuals/Image.h"

namespace engine::ui {

class Ring final : public Image {
 public:
  int bars = 24;
  Color unlit = Color::Hex(0x50616F);
  std::vector<Color> barColors;  // If given, each lit bar has its own colour in place of `color`.
  FIELDS(Ring, bars, unlit, barColors)

  void Draw(Painter& painter, const Area& area) override;
};

}  // namespace engine::ui
