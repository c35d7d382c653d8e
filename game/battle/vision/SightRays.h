// SightRays casts rays from the middle of a cell to every cell on the rim of a square around it. Which cells each ray
// crosses, and how far out, is the same from everywhere, so it is worked out once; a look then only walks those lists.
#pragma once

#include "engine/core/FunctionRef.h"
#include "game/Common.h"
#include "game/maps/grid/Int3.h"

namespace game {

class SightRays {
 public:
  // RayCrossGrid is a cell on a ray, counted from the middle cell.
  struct RayCrossGrid {
    Int2 cell{};
    Int2 before{};       // the last cell that the ray reaches if this one blocks it
    float distance = 0;  // the distance at which the ray enters the cell
  };

  struct RayAndPosition {
    Int2 target{};
    Vec2 direction{};
    float _rayDist = 0;
    std::vector<RayCrossGrid> _rayCrossGrids{};  // the nearest first
    // `distance` and `end` are how far the ray got in the latest look.
    float distance = 0;
    Int2 end{};
  };

  SightRays(int radius, Vec2 step);

  void Look(FunctionRef<bool(Int2)> blocks, FunctionRef<void(Int2)> see);
  const std::vector<RayAndPosition>& Rays() const { return rays_; }

 private:
  // A Witness is a ray that shows a cell if it gets as far as the cell's diagonal, or ends in the cell.
  struct Witness {
    size_t ray = 0;
    float distance = 0;
  };

  struct Cell {
    Int2 offset{};
    std::vector<Witness> witnesses{};
  };

  void AddCell(Int2 offset, bool inRadius);
  RayCrossGrid CrossingOf(const RayAndPosition& ray, Int2 cell) const;
  Vec2 InMetres(Int2 offset) const { return Vec2{float(offset.x), float(offset.y)} * step_; }

  Vec2 step_;
  std::vector<RayAndPosition> rays_;
  std::vector<Cell> cells_;  // the cells within the radius
};

}  // namespace game
