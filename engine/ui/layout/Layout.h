// Layout is the base of the components that place their object's active children.
#pragma once
#include "engine/core/Strings.h"
#include "engine/ui/Rectangle.h"

namespace engine::ui {

struct Padding {
  float left = 0;
  float top = 0;
  float right = 0;
  float bottom = 0;
  FIELDS(Padding, left, top, right, bottom)

  // In files one number stands for all four sides.
  static Padding FromText(std::string_view text) {
    const std::optional<float> all = ParseFloat(text);
    if (!all) throw std::runtime_error("not a padding: " + std::string(text));
    return {*all, *all, *all, *all};
  }

  Vec2 Corner() const { return {left, top}; }
  Vec2 Total() const { return {left + right, top + bottom}; }
};

// After writing a layout's fields from code, call Box().MarkChanged().
class Layout : public Widget {
 public:
  Padding padding;
  FIELDS(Layout, padding)

  // Measure returns the size that the children need; a height depends on the width given.
  virtual float Measure(Axis axis, float width) = 0;
  virtual void Arrange(Vec2 size) = 0;

 protected:
  std::vector<Rectangle*> Items() const {
    std::vector<Rectangle*> items = Box().Gathered().children;
    std::erase_if(items, [](const Rectangle* item) { return item->loose; });
    return items;
  }
};

}  // namespace engine::ui
