// WalkMap knows which cells of a rectangular grid can be walked on, and the shortest ways between them.
// It knows nothing of the world: NavGrid fills it from the colliders and turns its cells into positions.
#pragma once

#include <cstdint>
#include <optional>
#include <vector>

#include "engine/core/Int2.h"

namespace engine {

class WalkMap {
 public:
  WalkMap() = default;
  WalkMap(int width, int depth);

  int Width() const { return width_; }
  int Depth() const { return depth_; }
  bool Contains(Int2 cell) const { return cell.x >= 0 && cell.y >= 0 && cell.x < width_ && cell.y < depth_; }
  bool IsWalkable(Int2 cell) const { return Contains(cell) && walkable_[Index(cell)]; }
  void SetWalkable(Int2 cell, bool walkable) { walkable_[Index(cell)] = walkable; }
  int Index(Int2 cell) const { return cell.y * width_ + cell.x; }

  std::optional<Int2> NearestWalkable(Int2 cell) const;

  // WithMargin returns this map with all cells shut that lie within `margin` cells of a shut one, for movers that are
  // broader than a cell. Around `from` and `to` the map stays as it is, so that a way can begin and end beside a wall.
  WalkMap WithMargin(int margin, Int2 from, Int2 to) const;

  // FindPath returns every cell of a shortest way, both ends included, or nothing if there is none. Diagonal steps cut
  // no corner. Cells that are shut on the map `broad`, which is as large, are avoided unless the detour is too long.
  std::vector<Int2> FindPath(Int2 from, Int2 to) const { return FindPath(from, to, *this); }
  std::vector<Int2> FindPath(Int2 from, Int2 to, const WalkMap& broad) const;

  // Corners returns the cells at which a way has to bend, both ends included.
  std::vector<Int2> Corners(const std::vector<Int2>& path) const;

  // IsClear tells whether the straight line between the middles of two cells touches walkable cells only.
  bool IsClear(Int2 from, Int2 to) const;

 private:
  Int2 CellAt(int index) const { return {index % width_, index / width_}; }
  bool CanStep(Int2 from, Int2 step) const;

  int width_ = 0;
  int depth_ = 0;
  std::vector<uint8_t> walkable_;
};

}  // namespace engine
