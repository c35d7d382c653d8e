// Geometry.h has the flat geometry of the canvas. y points up, on the screen too, whose origin is its lower left
// corner.
#pragma once
#include <algorithm>
#include <cmath>

#include "engine/core/Math.h"

namespace engine::ui {

enum Axis { kAcross = 0, kUp = 1 };

inline float& On(Vec2& v, Axis axis) {
  return axis == kAcross ? v.x : v.y;
}
inline float On(const Vec2& v, Axis axis) {
  return axis == kAcross ? v.x : v.y;
}

enum class Align { Left, Center, Right, Top, Middle, Bottom, Stretch };
ENUM(Align, Left, Center, Right, Top, Middle, Bottom, Stretch)

// RoomBefore returns the share of the spare room that comes before the aligned thing, counted from the left or from the
// top.
inline float RoomBefore(Align align) {
  if (align == Align::Center || align == Align::Middle) return 0.5f;
  return align == Align::Right || align == Align::Bottom ? 1 : 0;
}

struct Area {
  Vec2 min{};
  Vec2 max{};

  bool operator==(const Area&) const = default;
  Vec2 Size() const { return max - min; }
  Vec2 Center() const { return (min + max) * 0.5f; }
  Vec2 At(Vec2 share) const { return min + Size() * share; }
  bool IsEmpty() const { return !(max.x > min.x && max.y > min.y); }

  // Points on the lower edges are inside, points on the upper ones outside.
  bool Contains(Vec2 p) const { return p.x >= min.x && p.y >= min.y && p.x < max.x && p.y < max.y; }

  Area Grown(float by) const { return {min - Vec2{by, by}, max + Vec2{by, by}}; }
  Area Moved(Vec2 by) const { return {min + by, max + by}; }
  Area Within(const Area& other) const {
    return {{std::max(min.x, other.min.x), std::max(min.y, other.min.y)},
            {std::min(max.x, other.max.x), std::min(max.y, other.max.y)}};
  }
};

// A Mapping takes points of one flat space into another: it has the images of the two unit steps and of the origin.
struct Mapping {
  Vec2 x{1, 0};
  Vec2 y{0, 1};
  Vec2 origin{};

  static Mapping Of(const Mat4& matrix) {
    return {{matrix.m[0], matrix.m[1]}, {matrix.m[4], matrix.m[5]}, {matrix.m[12], matrix.m[13]}};
  }

  Vec2 Direction(Vec2 v) const { return x * v.x + y * v.y; }
  Vec2 operator()(Vec2 point) const { return origin + Direction(point); }

  float Determinant() const { return x.x * y.y - x.y * y.x; }
  bool IsCollapsed() const { return !(std::abs(Determinant()) > 1e-10f); }
  bool IsUpright() const { return x.y == 0 && y.x == 0 && x.x > 0 && y.y > 0; }
  float Scale() const { return std::sqrt(std::abs(Determinant())); }

  // Back returns the point that is mapped to `point`. Do not call it on a collapsed mapping.
  Vec2 Back(Vec2 point) const {
    const Vec2 d = point - origin;
    return Vec2{d.x * y.y - d.y * y.x, d.y * x.x - d.x * x.y} * (1 / Determinant());
  }

  Area BoundsOf(const Area& area) const {
    const Vec2 centre = (*this)(area.Center());
    const Vec2 half = area.Size() * 0.5f;
    const Vec2 reach{std::abs(x.x) * half.x + std::abs(y.x) * half.y, std::abs(x.y) * half.x + std::abs(y.y) * half.y};
    return {centre - reach, centre + reach};
  }
};

}  // namespace engine::ui
