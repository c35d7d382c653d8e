// Svg reads the little of SVG that the icons use: flat-coloured paths, boxes, ellipses, polygons and lines, filled or
// stroked. A picture is read once and can then be rasterised at any size.
#pragma once
#include <cstdint>
#include <optional>
#include <string_view>
#include <vector>

#include "engine/ui/vector/Outline.h"

namespace engine::ui {

class Svg {
 public:
  // Parse returns nothing if the text has no <svg> element with a size. Unknown elements and attributes are passed
  // over.
  static std::optional<Svg> Parse(std::string_view text);

  Vec2 Size() const { return size_; }

  // Rasterise returns four bytes a pixel, top row first, the colours already multiplied by alpha.
  std::vector<uint8_t> Rasterise(int width, int height) const;

  struct Shape {
    Outline area{};
    uint32_t rgb = 0;
  };

 private:
  Vec2 origin_{};
  Vec2 size_{};
  std::vector<Shape> shapes_;
};

}  // namespace engine::ui
