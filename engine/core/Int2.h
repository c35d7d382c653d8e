// Int2 is a pair of whole numbers: a cell of a grid, or a step between cells. On the ground, y counts along the world's
// z.
#pragma once

#include "engine/core/Type.h"

namespace engine {

struct Int2 {
  int x = 0;
  int y = 0;
  FIELDS(Int2, x, y)

  constexpr bool operator==(const Int2&) const = default;
  constexpr Int2 operator+(Int2 b) const { return {x + b.x, y + b.y}; }
  constexpr Int2 operator-(Int2 b) const { return {x - b.x, y - b.y}; }
};

}  // namespace engine
