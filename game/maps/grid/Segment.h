// A piece of wall on the ground, in the fixed point of the battle.
#pragma once

#include "engine/fixed/FPVector.h"
#include "game/Common.h"

namespace game {

struct Segment {
  FPVec2 A{};  // world x and z
  FPVec2 B{};
  FP length{};
  FPVec2 Normal{};  // the direction from A to B
  FPVec2 Axis{};    // a quarter turn to the left of it
  FIELDS(Segment, A, B, length, Normal, Axis)

  Segment() = default;
  Segment(FPVec3 a, FPVec3 b)
      : A{a.x, a.z}, B{b.x, b.z}, length((B - A).Length()), Normal((B - A).Normalized()), Axis{-Normal.y, Normal.x} {}
};

}  // namespace game
