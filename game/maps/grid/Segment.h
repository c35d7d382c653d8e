// Segment is a piece of wall on the ground, in the fixed point of the battle.
#pragma once

#include "engine/fixed/FPVector.h"
#include "game/Common.h"

namespace game {

struct Segment : Hookable {
  FPVec2 A{};  // world x and z
  FPVec2 B{};
  FP length{};
  FPVec2 Normal{};  // the direction from A to B
  FPVec2 Axis{};    // `Normal` turned a quarter to the left
  int Touch = 0;    // what was nearest to the circle last checked: -1 is A, 1 is B, 0 a point between them
  FIELDS(Segment, A, B, length, Normal, Axis, Touch)

  Segment() = default;
  Segment(FPVec2 a, FPVec2 b)
      : A(a), B(b), length((B - A).Length()), Normal((B - A).Normalized()), Axis{-Normal.y, Normal.x} {}
  Segment(FPVec3 a, FPVec3 b) : Segment(FPVec2{a.x, a.z}, FPVec2{b.x, b.z}) {}

  // CheckCircle also counts a circle that just touches the wall.
  bool CheckCircle(FPVec2 center, FP radius);
  bool CheckCircle(FPVec3 center, FP radius);
};

}  // namespace game
