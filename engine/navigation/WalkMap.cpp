// WalkMap searches with A* over the eight neighbours of a cell, in whole numbers so that equal maps give equal ways.
#include "engine/navigation/WalkMap.h"

#include <algorithm>
#include <cstdlib>
#include <limits>
#include <queue>
#include <utility>

namespace engine {
namespace {

constexpr int kStraight = 100;
constexpr int kDiagonal = 141;
constexpr int kUnreached = std::numeric_limits<int>::max();
constexpr Int2 kSteps[] = {{1, 0}, {0, 1}, {-1, 0}, {0, -1}, {1, 1}, {-1, 1}, {-1, -1}, {1, -1}};

// This is the cost on an empty map: diagonal steps for the shorter side, straight ones for the
// rest. For 5 by 2 cells it is 2 * 141 + 3 * 100 = 582. No real way is cheaper, which is what lets
// FindPath stop at the goal with a cheapest way.
int FreeCost(Int2 from, Int2 to) {
  const int dx = std::abs(to.x - from.x);
  const int dz = std::abs(to.y - from.y);
  return kDiagonal * std::min(dx, dz) + kStraight * std::abs(dx - dz);
}

}  // namespace

WalkMap::WalkMap(int width, int depth)
    : width_(std::max(width, 0)), depth_(std::max(depth, 0)), walkable_(static_cast<size_t>(width_) * depth_, true) {}

// The cell may lie off the map. Squared distances are enough for comparing; among equals the
// lowest index wins, and a map without walkable cells gives nothing.
std::optional<Int2> WalkMap::NearestWalkable(Int2 cell) const {
  if (IsWalkable(cell)) return cell;

  std::optional<Int2> nearest;
  int least = kUnreached;
  for (int index = 0; index < width_ * depth_; ++index) {
    if (!walkable_[index]) continue;
    const Int2 offset = CellAt(index) - cell;
    const int distance = offset.x * offset.x + offset.y * offset.y;
    if (distance >= least) continue;
    least = distance;
    nearest = CellAt(index);
  }
  return nearest;
}

WalkMap WalkMap::WithMargin(int margin, Int2 from, Int2 to) const {
  const auto isNear = [margin](Int2 cell, Int2 end) {
    return std::max(std::abs(cell.x - end.x), std::abs(cell.y - end.y)) <= margin;
  };
  // The loop reads this map and writes to the copy. Working on a single map would let newly shut
  // cells shut their own neighbours in turn.
  WalkMap map = *this;
  for (int index = 0; index < width_ * depth_; ++index) {
    if (walkable_[index]) continue;
    const Int2 shut = CellAt(index);
    for (int z = -margin; z <= margin; ++z) {
      for (int x = -margin; x <= margin; ++x) {
        const Int2 cell = shut + Int2{x, z};
        if (Contains(cell) && !isNear(cell, from) && !isNear(cell, to)) map.SetWalkable(cell, false);
      }
    }
  }
  return map;
}

// A diagonal step needs both cells beside it to be open. For a straight step, one of these two
// checks falls on `from` itself.
bool WalkMap::CanStep(Int2 from, Int2 step) const {
  return IsWalkable(from + step) && IsWalkable({from.x + step.x, from.y}) && IsWalkable({from.x, from.y + step.y});
}

std::vector<Int2> WalkMap::FindPath(Int2 from, Int2 to, const WalkMap& broad) const {
  constexpr int kNarrow = 10;  // a step through a narrow place costs as much as so many others
  if (!IsWalkable(from) || !IsWalkable(to)) return {};

  using Candidate = std::pair<int, int>;  // the least cost of a way through the cell, and the cell's index
  std::priority_queue<Candidate, std::vector<Candidate>, std::greater<>> open;
  std::vector<int> cost(walkable_.size(), kUnreached);
  std::vector<int> previous(walkable_.size(), -1);
  cost[Index(from)] = 0;
  open.push({FreeCost(from, to), Index(from)});

  while (!open.empty() && open.top().second != Index(to)) {
    const auto [estimate, index] = open.top();
    open.pop();
    const Int2 cell = CellAt(index);
    // Cheaper ways push a new entry and leave the old one in the queue, so outdated ones are
    // dropped here.
    if (estimate > cost[index] + FreeCost(cell, to)) continue;  // the cell has been reached more cheaply since
    for (const Int2 step : kSteps) {
      if (!CanStep(cell, step)) continue;
      const Int2 next = cell + step;
      // A straight step into a cell that is shut on `broad` costs 1000 instead of 100, so a detour
      // through open cells pays off if it adds less than that. The index comes from this map, so
      // `broad` needs the same width and depth.
      const int reached = cost[index] + FreeCost(cell, next) * (broad.walkable_[Index(next)] ? 1 : kNarrow);
      if (reached >= cost[Index(next)]) continue;
      cost[Index(next)] = reached;
      previous[Index(next)] = index;
      open.push({reached + FreeCost(next, to), Index(next)});
    }
  }
  if (open.empty()) return {};

  std::vector<Int2> path;
  // Only the start has no predecessor, and its -1 ends the loop. If both ends are the same cell,
  // the path is that one cell.
  for (int index = Index(to); index >= 0; index = previous[index]) path.push_back(CellAt(index));
  std::reverse(path.begin(), path.end());
  return path;
}

std::vector<Int2> WalkMap::Corners(const std::vector<Int2>& path) const {
  if (path.size() < 3) return path;

  std::vector<Int2> corners{path.front()};
  for (size_t i = 2; i < path.size(); ++i) {
    // The way bends at the last cell that could still be seen from the previous corner. The next
    // cell of the path is in clear view from there, because the path took that step itself.
    if (!IsClear(corners.back(), path[i])) corners.push_back(path[i - 1]);
  }
  corners.push_back(path.back());
  return corners;
}

bool WalkMap::IsClear(Int2 from, Int2 to) const {
  const int dx = std::abs(to.x - from.x);
  const int dz = std::abs(to.y - from.y);
  // Without a difference along an axis the sign is -1, but it goes unused, as `side` then picks
  // the other axis.
  const Int2 sign{to.x > from.x ? 1 : -1, to.y > from.y ? 1 : -1};

  Int2 cell = from;
  for (int x = 0, z = 0; x < dx || z < dz;) {
    // Below zero the line leaves the cell sideways, above zero lengthways, at zero through the corner.
    const int side = (1 + 2 * x) * dz - (1 + 2 * z) * dx;
    const Int2 step{side <= 0 ? sign.x : 0, side >= 0 ? sign.y : 0};
    if (!CanStep(cell, step)) return false;
    cell = cell + step;
    x += std::abs(step.x);
    z += std::abs(step.y);
  }
  // This covers a line of no length, and a first step that is diagonal, for which CanStep does not
  // look at the start.
  return IsWalkable(from);
}

}  // namespace engine
