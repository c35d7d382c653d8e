// StackLayout lines children up in a column or a row. Each gets the size it asks for; those that `grow` share what is
// left.
#pragma once
#include "engine/ui/layout/Layout.h"

namespace engine::ui {

class StackLayout final : public Layout {
 public:
  bool horizontal = false;
  float spacing = 0;
  Align justify = Align::Left;   // Along the line, if room is left.
  Align align = Align::Stretch;  // Across it. Stretch centres the children that have a size of their own.
  FIELDS(StackLayout, horizontal, spacing, justify, align)

  float Measure(Axis axis, float width) override;
  void Arrange(Vec2 size) override;

 private:
  using Rectangles = std::vector<Rectangle*>;

  Axis Along() const { return horizontal ? kAcross : kUp; }
  float Gaps(const Rectangles& items) const;
  float Breadth(Rectangle& item, float room, float length) const;
  float WantedLength(Rectangle& item, float innerWidth) const;
  float NeededLength(const Rectangles& items, float innerWidth) const;
  std::vector<float> ShareOut(const Rectangles& items, Vec2 inner) const;
};

}  // namespace engine::ui
