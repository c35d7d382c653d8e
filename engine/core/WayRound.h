// The way past something small. Who runs straight into a lamp post means to go on, and slides off it as along a wall.
#pragma once

#include <optional>

namespace engine {

// To the side on which it goes on ahead sooner; none if that is further than he would go without a thought. `ahead` has
// the length 1, and `step` tells where a stride from a place leads. With fixed-point vectors every machine agrees.
template <class Vec, class Length, class Step>
std::optional<Vec> WayRound(const Vec& from, const Vec& ahead, Length stride, const Step& step) {
  const auto isHeld = [stride](const Vec& place, const Vec& next, const Vec& way) {
    return Dot(next - place, way) * 2 < stride;
  };
  const auto goesOn = [&](Vec place) {  // for half a metre, or it is only a nook
    for (const Vec start = place; Dot(place - start, ahead) * 2 < Length(1);) {
      const Vec next = step(place, ahead);
      if (isHeld(place, next, ahead)) return false;
      place = next;
    }
    return true;
  };
  if (goesOn(from)) return std::nullopt;
  Length furthest = 2;
  std::optional<Vec> found;
  for (const Vec& side : {Vec{ahead.z, {}, -ahead.x}, Vec{-ahead.z, {}, ahead.x}}) {
    // Two strides in a row: a gap that he could miss would have him turn to and fro.
    int open = 0;
    for (Vec place = from; open < 2 && Dot(place - from, side) < furthest;) {
      open = goesOn(place) ? open + 1 : 0;
      const Vec next = step(place, side);
      if (open < 2 && isHeld(place, next, side)) break;
      if (open == 2) furthest = Dot(place - from, side), found = side;
      place = next;
    }
  }
  return found;
}

}  // namespace engine
