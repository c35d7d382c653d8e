// An Outline is a shape as closed or open runs of straight lines: what curves and strokes become before they are
// filled.
#pragma once
#include <string_view>
#include <vector>

#include "engine/core/Math.h"

namespace engine::ui {

struct Contour {
  std::vector<Vec2> points{};
  bool closed = false;
};
using Outline = std::vector<Contour>;

struct Pen {
  float width = 1;
  bool roundCaps = false;
  bool roundJoins = false;
};

// ParsePath reads SVG path data (M L H V C S Q A Z, also relative). It stops at the first thing it cannot read.
Outline ParsePath(std::string_view data);
std::vector<Vec2> ParsePoints(std::string_view list);

Contour EllipseContour(Vec2 centre, Vec2 radii);
Contour RoundedBoxContour(Vec2 corner, Vec2 size, float radius);

// Stroke returns the area that the pen covers along the outline, as contours that all turn the same way.
Outline Stroke(const Outline& outline, const Pen& pen);

}  // namespace engine::ui
