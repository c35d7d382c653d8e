// How the map finds paths, and what can be seen from where.
#include "game/battle/map/PVPSceneMap.h"
#include "game/core/GlobalConfig.h"

namespace game {
namespace {

constexpr int kStraightCost = 10;
// 14 is about 10 times the square root of 2, which keeps the costs whole numbers.
constexpr int kDiagonalCost = 14;

// PathSearch is one A* search in a window around its start, to any cell marked as a target.
class PathSearch {
 public:
  // The window is centred on the start: 20 by 20 around (50,50) covers 40 to 59 both ways. The
  // marks begin as Unseen.
  PathSearch(const CellGrid& cells, Int2 window, GridNodePVP& start, Int2 end)
      : cells_(cells),
        window_(window),
        corner_(start.Node - Int2{window.x / 2, window.y / 2}),
        end_(end),
        marks_(size_t(window.x) * window.y),
        open_{{0, &start}} {}

  PVPSceneMap::PathResult Run(std::vector<Int2>& path) {
    if (open_[0].cell->type == PVPGridNodeT::Target) return PVPSceneMap::kNoPath;
    while (!open_.empty()) {
      // Expand leaves the list sorted, so the first candidate has the lowest f.
      GridNodePVP& current = *open_[0].cell;
      if (current.type == PVPGridNodeT::Target) {
        // The path is written from the target back, and the start is left out because it has no
        // parent. From (0,0) to (2,0) it may read (2,0), (1,0), so a walker counts its index down.
        for (const GridNodePVP* cell = &current; cell->parent; cell = cell->parent) path.push_back(cell->Node);
        return PVPSceneMap::kFound;
      }
      // One passable neighbour outside the window ends the whole search, even if a way inside it
      // might remain.
      if (!Expand(current)) return PVPSceneMap::kLeftWindow;
    }
    return PVPSceneMap::kNoPath;
  }

 private:
  enum class Mark : uint8_t { Unseen, Open, Closed };
  struct Candidate {
    int f = 0;
    GridNodePVP* cell = nullptr;
  };

  Mark* MarkOf(Int2 node) {
    const Int2 at = node - corner_;
    // Null means outside the window. In a 10 by 10 window with its corner at (5,5), node (7,8) has
    // index 2 * 10 + 3 = 23.
    return at.x < 0 || at.y < 0 || at.x >= window_.x || at.y >= window_.y ? nullptr : &marks_[at.x * window_.y + at.y];
  }

  auto Listed(const GridNodePVP& cell) { return std::ranges::find(open_, &cell, &Candidate::cell); }

  bool Expand(GridNodePVP& current) {
    for (const Int2 step : kNeighbourSteps) {
      GridNodePVP* next = CellAt(cells_, current.Node + step);
      if (!next || !next->IsPassable()) continue;
      Mark* mark = MarkOf(next->Node);
      if (!mark) return false;
      if (*mark == Mark::Closed) continue;
      Offer(*next, *mark, current, step.x != 0 && step.y != 0 ? kDiagonalCost : kStraightCost);
      // The list is sorted after each offer, even a refused one, since another pass can shuffle
      // equal cells. `current` may lose the first place here, which is why it is looked up again
      // before it is erased.
      Sort(0, int(open_.size()) - 1);
    }
    *MarkOf(current.Node) = Mark::Closed;
    open_.erase(Listed(current));
    return true;
  }

  void Offer(GridNodePVP& cell, Mark& mark, GridNodePVP& from, int cost) {
    // At equal cost the earlier parent stays.
    if (mark == Mark::Open && from.g + cost >= cell.g) return;
    cell.parent = &from;
    cell.g = from.g + cost;
    // Diagonals are not considered: 3 across and 2 up count as 50, though two diagonals and a
    // straight step cost 38. This pulls the search towards the end, but h can exceed the real
    // cost.
    cell.h = kStraightCost * (std::abs(end_.x - cell.x) + std::abs(end_.y - cell.y));
    cell.f = cell.g + cell.h;
    if (mark == Mark::Open)
      Listed(cell)->f = cell.f;
    else
      open_.push_back({cell.f, &cell});
    mark = Mark::Open;
  }

  // Sort must stay exactly this quicksort: how it shuffles equal cells decides between equally short paths, on every
  // client alike.
  void Sort(int low, int high) {
    Candidate* const list = open_.data();
    while (low < high) {
      // The pivot is kept by value, because the swaps may move its entry. For 30, 10, 20 the pivot
      // is 10; the first pass gives 10, 30, 20, and the loop then sorts the right part with pivot
      // 30.
      const int pivot = list[low + (high - low) / 2].f;
      int i = low, j = high;
      for (;;) {
        while (i < high && list[i].f < pivot) ++i;
        while (j > low && pivot < list[j].f) --j;
        if (i > j) break;
        std::swap(list[i++], list[j--]);
      }
      if (low < j) Sort(low, j);
      low = i;
    }
  }

  const CellGrid& cells_;
  Int2 window_, corner_, end_;
  std::vector<Mark> marks_;
  std::vector<Candidate> open_;
};

}  // namespace

// Refills the allowance that GetPathList draws on when ASTAR_MaxSearch is set.
void PVPSceneMap::ResetSearch() {
  HOOK(&PVPSceneMap::ResetSearch, this);
  maxSearchNumber = GlobalConfig::Current().ASTAR_MaxSearch_Count;
}

// Clears `path` before the checks, so a refused request leaves it empty. When a way is found, its
// cells run from the target back to the first step.
int PVPSceneMap::GetPathList(std::vector<Int2>& path, Int2 start, Int2 end, int mapId) {
  HOOK(&PVPSceneMap::GetPathList, this, path, start, end, mapId);
  path.clear();
  GridNodePVP* first = GetNodeGrid(start, mapId);
  GridNodePVP* last = GetNodeGrid(end, mapId);
  if (!first || !last || std::min(searchPool.x, searchPool.y) < 1) return kNotSearched;
  if (std::abs(start.x - end.x) > searchPool.x / 2 || std::abs(start.y - end.y) > searchPool.y / 2) return kNotSearched;
  // This check comes last, so requests refused above use up none of the allowance.
  if (GlobalConfig::Current().ASTAR_MaxSearch && maxSearchNumber-- < 0) return kNotSearched;

  const CellGrid& cells = allMap[mapId];
  first->Start();
  if (!first->MoveCheck(cells)) {
    Log::Error("被困住了");
    return kEnclosed;
  }
  if (!last->EndPoint(cells)) return kEnclosed;
  const PathResult result = PathSearch(cells, searchPool, *first, end).Run(path);
  // The marks must go before the method returns, or later searches and CanEasyMove would still
  // meet Target cells.
  last->ResetEndPoint(cells);
  return result;
}

bool PVPSceneMap::CanEasyMove(Int2 from, Int2 to, int mapId) const {
  HOOK(&PVPSceneMap::CanEasyMove, this, from, to, mapId);
  if (!IsOnMap(from, mapId) || !IsOnMap(to, mapId)) return false;
  for (int x = std::min(from.x, to.x); x <= std::max(from.x, to.x); ++x) {
    for (int z = std::min(from.y, to.y); z <= std::max(from.y, to.y); ++z) {
      const Int2 node{x, z};
      const GridNodePVP* cell = CellAt(allMap[mapId], node);
      // The two ends are exempt, since figures may stand there. The rest of the rectangle must be
      // free: from (1,1) to (3,2), that is four of six cells.
      if (node != from && node != to && (!cell || cell->type != PVPGridNodeT::Normal)) return false;
    }
  }
  return true;
}

GridNodePVP* PVPSceneMap::GetReplaceGrid(FPVec3 pos, GridNodePVP* tar_grid, int mapId) const {
  HOOK(&PVPSceneMap::GetReplaceGrid, this, pos, tar_grid, mapId);
  const GridNodePVP* self = GetNodeGridOnMap(pos, mapId);
  if (!self || !tar_grid || !IsNineSquare(self->Node, tar_grid->Node)) return nullptr;
  const auto freeAt = [&](Int2 offset) {
    GridNodePVP* cell = GetNodeGrid(self->Node + offset, mapId);
    return cell && cell->type == PVPGridNodeT::Normal ? cell : nullptr;
  };
  // For a straight neighbour the candidates lie on either side of the own cell; for a diagonal one
  // they flank the corner. From (4,4) to (5,5) these are (4,5) and (5,4).
  const Int2 step = tar_grid->Node - self->Node;
  GridNodePVP* a = freeAt(step.x == 0 ? Int2{-1, 0} : step.y == 0 ? Int2{0, -1} : Int2{0, step.y});
  GridNodePVP* b = freeAt(step.x == 0 ? Int2{1, 0} : step.y == 0 ? Int2{0, 1} : Int2{step.x, 0});
  if (!a || !b) return a ? a : b;
  return (a->nodeTSPosition - pos).Length() < (b->nodeTSPosition - pos).Length() ? a : b;
}

bool PVPSceneMap::CanVisibleSpace(Int2 from, Int2 to, int mapId) const {
  HOOK(&PVPSceneMap::CanVisibleSpace, this, from, to, mapId);
  if (!IsOnMap(from, mapId) || !IsOnMap(to, mapId)) return false;
  if (from == to || IsNineSquare(from, to)) return true;
  // Looks at nodeType and not at `type`, so figures standing in between do not hide the target.
  return IsVisibleSpace(from, to, [&cells = allMap[mapId]](Int2 node) {
    const GridNodePVP* cell = CellAt(cells, node);
    return cell && cell->nodeType == GridNode::kUsable;
  });
}

}  // namespace game
