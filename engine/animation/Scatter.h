// Scatter gives random numbers for effects that are only looked at. It is separate from Random, so that no effect
// changes the course of a game.
#pragma once

#include "engine/core/Math.h"
#include "engine/core/PerWorld.h"

namespace engine {

class Scatter {
 public:
  static float Between(float from, float to) { return Lerp(from, to, PerWorld<Scatter>().Next()); }

  // Within returns a point of the box that reaches this far to each side of the origin.
  static Vec3 Within(Vec3 reach) { return Vec3{Between(-1, 1), Between(-1, 1), Between(-1, 1)} * reach; }

 private:
  float Next() {
    state_ = state_ * 6364136223846793005u + 1442695040888963407u;
    return float(state_ >> 40) / float(1 << 24);
  }

  uint64_t state_ = 1;
};

}  // namespace engine
