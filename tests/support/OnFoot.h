// OnFoot walks by the direction keys, in the yard, on the road or in a battle.
#pragma once

#include <functional>

#include "engine/core/FunctionRef.h"
#include "game/Common.h"

namespace game {

struct OnFoot {
  static constexpr double kStride = 1.0 / 30;  // a frame of a long walk

  std::function<Vec3()> place{};
  std::function<std::vector<Vec3>(Vec3 goal)> wayTo{};  // the path's corners, from the present place
  // The seconds until the path is found anew. Between two paths of equal length, a choice at every step could go back
  // and forth.
  double keepsToAWay = 2;

  // WalkTo takes the shortest path until `arrived`. False if the walker gets stuck.
  [[nodiscard]] bool WalkTo(Vec3 goal, FunctionRef<bool()> arrived) const;

  void AimAt(Vec3 target) const;  // with the pointer
  static void Steer(Vec3 way);    // holds the keys of one direction; a zero vector lets all go
  static void Live(double seconds);
  static bool Await(FunctionRef<bool()> condition, double seconds);
};

}  // namespace game
