// NavGrid turns colliders into walkable cells, and cells into positions.
#include "engine/navigation/NavGrid.h"

#include "engine/core/Log.h"
#include "engine/navigation/PathFollower.h"
#include "engine/physics/Physics.h"
#include "engine/scene/Object.h"
#include "engine/scene/TypeTable.h"

namespace engine {
namespace {

struct ActiveGrid {
  Ref<NavGrid> grid;
};

// NearestReachable returns the cell nearest to `goal` among those to which a way leads from `start`.
Int2 NearestReachable(const WalkMap& map, Int2 start, Int2 goal) {
  constexpr Int2 kSteps[] = {{1, 0}, {0, 1}, {-1, 0}, {0, -1}};
  const auto distance = [goal](Int2 cell) {
    const Int2 way = goal - cell;
    return way.x * way.x + way.y * way.y;
  };
  std::vector<bool> seen(size_t(map.Width()) * map.Depth());
  std::vector<Int2> cells{start};
  seen[map.Index(start)] = true;
  // The list is both the queue of cells still to visit and the result. It grows inside the loop,
  // hence the index: an iterator would not survive push_back.
  for (size_t next = 0; next < cells.size(); ++next) {
    for (const Int2 step : kSteps) {
      const Int2 cell = cells[next] + step;
      if (!map.IsWalkable(cell) || seen[map.Index(cell)]) continue;
      seen[map.Index(cell)] = true;
      cells.push_back(cell);
    }
  }
  // The start is in the list, so there is a least element. Of cells equally near to the goal the
  // first one found wins, and none of the others takes fewer steps.
  return *std::ranges::min_element(cells, {}, distance);
}

}  // namespace

NavGrid* NavGrid::Active() {
  return PerWorld<ActiveGrid>().grid.Get();
}

void NavGrid::OnEnabled() {
  PerWorld<ActiveGrid>().grid = this;
}

void NavGrid::OnDisabled() {
  if (Active() == this) PerWorld<ActiveGrid>().grid = nullptr;
}

void NavGrid::OnStarted() {
  if (scans_ == 0) Scan();
}

void NavGrid::Scan() {
  constexpr int kLongestSide = 1024;  // each node costs a query of the physics
  if (std::min(width, depth) < 1 || std::max(width, depth) > kLongestSide) {
    Log::Error("a walking grid cannot be {} by {} nodes", width, depth);
    width = depth = 1;
  }
  Physics::Sync();
  ++scans_;
  map_ = WalkMap(width, depth);
  for (int z = 0; z < depth; ++z) {
    for (int x = 0; x < width; ++x) map_.SetWalkable({x, z}, IsFree(Node({x, z}).position));
  }
  // The copy has to come after the loop above has filled the map. Without isOffRoad it stays as it
  // is, and vehicles may go wherever walkers may.
  roads_ = map_;
  for (int z = 0; isOffRoad && z < depth; ++z) {
    for (int x = 0; x < width; ++x)
      if (roads_.IsWalkable({x, z}) && isOffRoad(Node({x, z}).position)) roads_.SetWalkable({x, z}, false);
  }
}

bool NavGrid::IsFree(Vec3 position) const {
  // The capsule begins at step height, so low things do not touch it. With the default sizes it is
  // 1.6 high around a middle at 1.0, which spans 0.2 to 1.8.
  const Vec3 middle = position + Vec3::Up() * ((stepHeight + walkerHeight) / 2);
  return Physics::OverlapCapsule(middle, walkerRadius, walkerHeight - stepHeight, {.triggers = false, .movers = false})
      .empty();
}

Vec3 NavGrid::Corner() const {
  return Owner().Position() - Vec3{float(width), 0, float(depth)} * (nodeSize / 2);
}

NavNode NavGrid::Node(Int2 cell) const {
  cell = {std::max(std::min(cell.x, width - 1), 0), std::max(std::min(cell.y, depth - 1), 0)};
  return {.index = cell.y * width + cell.x,
          .walkable = map_.IsWalkable(cell),
          .position = Corner() + Vec3{cell.x + 0.5f, 0, cell.y + 0.5f} * nodeSize};
}

Vec3 NavGrid::NearestPoint(Vec3 position) const {
  const Vec3 corner = Corner();
  const auto along = [this](float offset, int nodes) {
    return Clamp01(offset / (nodes * nodeSize)) * nodes * nodeSize;
  };
  return corner + Vec3{along(position.x - corner.x, width), 0, along(position.z - corner.z, depth)};
}

Int2 NavGrid::CellOf(Vec3 position) const {
  const Vec3 local = (NearestPoint(position) - Corner()) / nodeSize;
  // A position on the far edge gives exactly `width` or `depth`, one more than the last cell, so
  // it is brought back.
  return {std::min(int(local.x), width - 1), std::min(int(local.z), depth - 1)};
}

void NavGrid::RequestPath(Vec3 from, Vec3 to, Action<const NavPath&> done, float margin, bool isVehicle) {
  requests_.push_back({from, to, std::move(done), margin, isVehicle});
}

void NavGrid::OnFrame() {
  // The list is emptied before any receiver runs, so a receiver may request another path: that one
  // waits for the next frame and does not disturb this loop.
  for (const Request& request : std::exchange(requests_, {})) {
    if (!request.done) continue;
    Guarded("a path's receiver",
            [&] { request.done(FindPath(request.from, request.to, request.margin, request.isVehicle)); });
  }
}

std::vector<Vec3> NavGrid::FindRoad(Vec3 from, Vec3 to) const {
  constexpr float kNearEnough = 1;
  const auto start = roads_.NearestWalkable(CellOf(from));
  const auto goal = roads_.NearestWalkable(CellOf(to));
  std::vector<Vec3> road;
  if (!start || !goal || Distance(Node(*goal).position, NearestPoint(to)) > kNearEnough) return road;
  for (const Int2 cell : roads_.FindPath(*start, *goal)) road.push_back(Node(cell).position);
  return road;
}

NavPath NavGrid::FindPath(Vec3 from, Vec3 to, float margin, bool isVehicle) const {
  const WalkMap& ground = isVehicle ? roads_ : map_;
  const auto start = ground.NearestWalkable(CellOf(from));
  const auto goal = ground.NearestWalkable(CellOf(to));
  if (!start || !goal) return {.error = true};
  WalkMap broad = margin > 0 ? ground.WithMargin(int(std::ceil(margin / nodeSize)), *start, *goal) : ground;
  // A vehicle squeezes through a narrow place without coming near to all others on its way.
  std::vector<Int2> cells = isVehicle ? ground.FindPath(*start, *goal, broad) : broad.FindPath(*start, *goal);
  // Each try gives up one node of margin. With nodes of 1, a margin of 2.5 is tried as 3, 2 and 1
  // cells; the fourth try has -0.5, searches the plain ground and ends the recursion.
  if (cells.empty() && margin > 0) return FindPath(from, to, margin - nodeSize, isVehicle);
  NavPath path{.error = cells.empty()};
  // Only a search without margin gets here, so the goal is cut off even for the narrowest way.
  if (path.error) cells = ground.FindPath(*start, NearestReachable(ground, *start, CellOf(to)));
  for (const Int2 cell : cells) {
    path.nodes.push_back(Node(cell));
    // A vehicle's way may lead through cells that the margin has blocked. They are opened because
    // Corners works on this map.
    broad.SetWalkable(cell, true);
  }
  for (const Int2 cell : broad.Corners(cells)) path.corners.push_back(Node(cell).position);
  // The exact point replaces the middle of the last cell only if it lies in that cell. Otherwise
  // the point's own cell is not walkable, and the path ends beside it.
  if (!path.error && *goal == CellOf(to)) path.corners.back() = NearestPoint(to);
  return path;
}

TYPES(NavGrid);

}  // namespace engine
