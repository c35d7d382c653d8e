// WayRound finds the way past something small, such as a lamp post, for a figure that runs straight into it. A figure
// that runs into a wall slides along it instead.
#pragma once

#include <optional>

namespace engine {

// WayRound returns the side on which the way ahead is free after the shorter distance. It returns nothing if the way
// ahead is free already, or if the figure would have to go more than 2 metres to the side. `ahead` has the length 1,
// and `step` returns where a stride from a place leads. With fixed-point vectors every machine agrees.
template <class Vec, class Length, class Step>
std::optional<Vec> WayRound(const Vec& from, const Vec& ahead, Length stride, const Step& step) {
  const auto isHeld = [stride](const Vec& place, const Vec& next, const Vec& way) {
    return Dot(next - place, way) * 2 < stride;
  };
  const auto goesOn = [&](Vec place) {  // for half a metre: less would be only a nook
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
    // The way ahead must be free for two strides in a row. The figure could miss a narrower gap, and would turn to and
    // fro.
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
