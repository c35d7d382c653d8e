// PlaceSketch is what a map needs of a place: a colour for every square metre of its plan, and the spots worth a sign.
#pragma once

#include <functional>
#include <memory>
#include <vector>

#include "engine/core/Int2.h"
#include "game/Common.h"

namespace engine {
class Texture;
}

namespace game {

class BattleWorld;

struct PlaceSketch {
  enum class Ground { Nothing, Bare, Way, Water, Growth, Obstacle, Wall, Outland, Rock };

  struct Sign {
    const char* icon = "";
    Vec3 place{};
    bool isExit = false;
  };

  Int2 low{}, high{};                      // the corners, in the world's x and z
  std::function<Ground(Int2)> groundAt{};  // empty if there is no plan
  std::vector<Sign> signs{};
  Ground beyond = Ground::Nothing;        // the ground that goes on around the plan
  std::function<bool(Vec3)> isInARoom{};  // true in a room, which has no ground around it; empty if there are no rooms

  static PlaceSketch Of(const BattleWorld& battle);
  static Color ColorOf(Ground ground);
  // AroundTheEdge returns the ground that most of the edge has. If that is a wall or nothing at all, it returns what
  // lies behind a fence, or around a cave.
  Ground AroundTheEdge(Int2 low, Int2 high) const;
  std::shared_ptr<Texture> Paint() const;  // the first row of the texture is the southmost
};

}  // namespace game
