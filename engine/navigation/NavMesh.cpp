// NavMesh lets Recast cut the floor into polygons, and Detour search them. No other file uses either library.
#include "engine/navigation/NavMesh.h"

#include <recastnavigation/DetourNavMesh.h>
#include <recastnavigation/DetourNavMeshBuilder.h>
#include <recastnavigation/DetourNavMeshQuery.h>
#include <recastnavigation/Recast.h>

#include "engine/render/RunningSet.h"
#include "engine/scene/TypeTable.h"

namespace engine {
namespace {

constexpr float kSearchBox[] = {5, 100, 5};  // half its size
constexpr int kMostPolygons = 512;           // of one path
constexpr int kMostCorners = 128;
constexpr int kHeadroom = 4;         // cells; nothing ever lies above the floor
constexpr float kEdgeTolerance = 1;  // cells by which an outline may be straightened
constexpr float kLongestEdge = 6;    // metres; searches over long thin polygons take detours

// Pairs a pointer from the library with the function that frees it, so that it is also freed when
// Require throws halfway.
template <class T>
using Owned = std::unique_ptr<T, void (*)(T*)>;

void Require(bool succeeded) {
  if (!succeeded) throw std::runtime_error("the navigation mesh could not be built");
}

// FloorCells is the floor as cells, with a rim of blocked ones around it.
struct FloorCells {
  FloorCells(const std::vector<Rect>& floors, float cellSize) : size(cellSize) {
    const auto onGround = [](Vec2 point) { return Vec3{point.x, 0, point.y}; };
    box = {onGround(floors.front().Min()), onGround(floors.front().Min())};
    for (const Rect& floor : floors) {
      box.Include(onGround(floor.Min()) - Vec3{size, 0, size});
      box.Include(onGround(floor.Max()) + Vec3{size, size * kHeadroom, size});
    }
    // The rim counts too: a single floor of 10 by 6 metres with cells of 0.5 gives a box of 11 by
    // 7, and so 22 by 14 cells.
    rcCalcGridSize(&box.min.x, &box.max.x, size, &width, &depth);
    free.resize(size_t(width) * size_t(depth));
    for (const Rect& floor : floors)
      EachIn({onGround(floor.Min()), onGround(floor.Max())}, [](Vec3, char& cell) { cell = true; });
  }

  // EachIn visits the cells whose middles lie inside the area.
  void EachIn(const Bounds& area, FunctionRef<void(Vec3 middle, char& cell)> visit) {
    // Rounding picks cells by their middles: from 2.3 the first cell is 2, whose middle is 2.5,
    // but from 2.6 it is 3. The limits cut off what reaches beyond the box.
    const Vec3 from = (area.min - box.min) / size, to = (area.max - box.min) / size;
    for (int z = std::max(0, RoundToInt(from.z)); z < std::min(depth, RoundToInt(to.z)); ++z)
      for (int x = std::max(0, RoundToInt(from.x)); x < std::min(width, RoundToInt(to.x)); ++x)
        visit(box.min + Vec3{float(x) + 0.5f, 0, float(z) + 0.5f} * size, free[z * width + x]);
  }

  void CutOut(const NavObstacle& obstacle) {
    const Mat4 toLocal = obstacle.Owner().WorldMatrix().Inverse();
    const Vec3 middle = obstacle.Owner().ToWorld(obstacle.center);
    // The whole diagonal is more than enough on each side, however the obstacle is turned. The
    // exact test follows in the obstacle's own space, where turn and scale are undone; its height
    // does not count.
    const Vec3 reach = Vec3::One() * (obstacle.size * obstacle.Owner().WorldScale()).Length();
    EachIn({middle - reach, middle + reach}, [&](Vec3 point, char& cell) {
      const Vec3 local = toLocal.TransformPoint(point) - obstacle.center;
      if (2 * std::abs(local.x) <= obstacle.size.x && 2 * std::abs(local.z) <= obstacle.size.z) cell = false;
    });
  }

  float size;
  Bounds box;
  int width = 0, depth = 0;
  std::vector<char> free;
};

// The steps build on each other: the cells become a height field, its open space is narrowed by
// the margin and split into regions, their outlines are straightened, and polygons fill the
// outlines.
Owned<rcPolyMesh> PolygonsOf(const FloorCells& cells, float margin) {
  rcContext context(false);
  const Owned<rcHeightfield> field(rcAllocHeightfield(), rcFreeHeightField);
  Require(rcCreateHeightfield(&context, *field, cells.width, cells.depth, &cells.box.min.x, &cells.box.max.x,
                              cells.size, cells.size));
  for (int i = 0; i < int(cells.free.size()); ++i)
    if (cells.free[i]) rcAddSpan(&context, *field, i % cells.width, i / cells.width, 0, 1, RC_WALKABLE_AREA, 1);

  const Owned<rcCompactHeightfield> compact(rcAllocCompactHeightfield(), rcFreeCompactHeightfield);
  Require(rcBuildCompactHeightfield(&context, kHeadroom, 1, *field, *compact));
  // Takes the margin off at every edge, so that an agent's middle may go right up to the edge of
  // the mesh. A margin of 0.4 with cells of 0.1 is 4 cells.
  Require(rcErodeWalkableArea(&context, RoundToInt(margin / cells.size), *compact));
  Require(rcBuildDistanceField(&context, *compact));
  // Needs the distance field from the step before. No region is dropped for being small, and one
  // of fewer than 400 cells is joined to a neighbour where that is possible.
  Require(rcBuildRegions(&context, *compact, 0, 0, 400));

  const Owned<rcContourSet> outlines(rcAllocContourSet(), rcFreeContourSet);
  Require(rcBuildContours(&context, *compact, kEdgeTolerance, int(kLongestEdge / cells.size), *outlines));
  Owned<rcPolyMesh> polygons(rcAllocPolyMesh(), rcFreePolyMesh);
  Require(rcBuildPolyMesh(&context, *outlines, DT_VERTS_PER_POLYGON, *polygons));
  std::fill_n(polygons->flags, polygons->npolys, 1);  // the default filter lets through every polygon with a flag
  return polygons;
}

// The description only points into `polygons`, which must live until dtCreateNavMeshData has
// copied the data.
dtNavMeshCreateParams Describe(const rcPolyMesh& polygons) {
  dtNavMeshCreateParams mesh{};
  mesh.verts = polygons.verts;
  mesh.vertCount = polygons.nverts;
  mesh.polys = polygons.polys;
  mesh.polyAreas = polygons.areas;
  mesh.polyFlags = polygons.flags;
  mesh.polyCount = polygons.npolys;
  mesh.nvp = polygons.nvp;
  std::copy_n(polygons.bmin, 3, mesh.bmin);
  std::copy_n(polygons.bmax, 3, mesh.bmax);
  mesh.cs = polygons.cs;
  mesh.ch = polygons.ch;
  mesh.walkableHeight = mesh.walkableClimb = polygons.ch * kHeadroom;
  mesh.buildBvTree = true;
  return mesh;
}

void MarkActiveMeshChanged() {
  if (NavMesh* mesh = NavMesh::Active()) mesh->MarkChanged();
}

}  // namespace

struct NavMesh::Library {
  void Take(const rcPolyMesh& polygons) {
    // hasGround then stays false, so Nearest finds no place, and the other searches start with
    // Nearest.
    if (polygons.npolys == 0) return;
    dtNavMeshCreateParams description = Describe(polygons);
    unsigned char* data = nullptr;
    int size = 0;
    Require(dtCreateNavMeshData(&description, &data, &size));
    // DT_TILE_FREE_DATA hands `data` over to the mesh, which frees it when it is destroyed.
    Require(dtStatusSucceed(mesh.init(data, size, DT_TILE_FREE_DATA)));
    Require(dtStatusSucceed(query.init(&mesh, 4 * kMostPolygons)));
    hasGround = true;
  }

  Vec3 OnFloor(Vec3 point) const { return {point.x, height, point.z}; }

  dtNavMesh mesh;
  dtNavMeshQuery query;
  dtQueryFilter filter;
  float height = 0;
  bool hasGround = false;
};

// Both are defined here because Library is an incomplete type outside this file.
NavMesh::NavMesh() = default;
NavMesh::~NavMesh() = default;

NavMesh* NavMesh::Active() {
  const std::vector<NavMesh*>& meshes = RunningSet<NavMesh>::Members();
  return meshes.empty() ? nullptr : meshes.back();
}

// This only throws the built mesh away. The next search builds it anew, so ten changes in a row
// cost one build. The new version tells Slide, and agents with a path, that what they hold is out
// of date.
void NavMesh::MarkChanged() {
  library_.reset();
  ++version_;
}

NavMesh::Library& NavMesh::Built() {
  if (library_) return *library_;
  // It is stored before it is filled: if the build throws, a library without ground remains, and
  // the build is not tried again until MarkChanged is called.
  library_ = std::make_unique<Library>();
  library_->height = Owner().Position().y;
  if (floors.empty()) return *library_;
  FloorCells cells(floors, cellSize);
  for (const NavObstacle* obstacle : RunningSet<NavObstacle>::Members()) cells.CutOut(*obstacle);
  library_->Take(*PolygonsOf(cells, agentRadius));
  return *library_;
}

std::optional<NavMesh::Place> NavMesh::Nearest(Vec3 point) {
  Library& library = Built();
  if (!library.hasGround) return std::nullopt;
  // Most points lie on the mesh, so this narrow box is tried first: it leaves few polygons to test.
  constexpr float kUnderfoot[] = {0.01f, kSearchBox[1], 0.01f};
  const Vec3 flat = point.Flat();
  Place place{.version = version_};
  library.query.findNearestPoly(&flat.x, kUnderfoot, &library.filter, &place.polygon, &place.position.x);
  // An answer more than a millimetre away may not be the nearest, because the narrow box leaves
  // out polygons to the side. The wide box then decides.
  if (!place.polygon || (place.position - flat).Flat().SqrLength() > 1e-6f)
    library.query.findNearestPoly(&flat.x, kSearchBox, &library.filter, &place.polygon, &place.position.x);
  if (!place.polygon) return std::nullopt;
  place.position = library.OnFloor(place.position);
  return place;
}

std::optional<NavMeshPath> NavMesh::FindPath(Vec3 from, Vec3 to) {
  const std::optional<Place> start = Nearest(from), goal = Nearest(to);
  if (!start || !goal) return std::nullopt;
  Library& library = Built();
  dtPolyRef polygons[kMostPolygons];
  int count = 0;
  library.query.findPath(start->polygon, goal->polygon, &start->position.x, &goal->position.x, &library.filter,
                         polygons, &count, kMostPolygons);
  if (count == 0) return std::nullopt;

  // If there is no way to the goal, the library ends the path at the nearest point of its last polygon.
  float corners[3 * kMostCorners];
  int cornerCount = 0;
  library.query.findStraightPath(&start->position.x, &goal->position.x, polygons, count, corners, nullptr, nullptr,
                                 &cornerCount, kMostCorners);
  // A path that was cut short, by a gap in the mesh or by kMostPolygons, ends in another polygon
  // than the goal's.
  NavMeshPath path{.complete = polygons[count - 1] == goal->polygon};
  for (int i = 0; i < cornerCount; ++i) path.corners.push_back({corners[3 * i], library.height, corners[3 * i + 2]});
  return path;
}

std::optional<NavMeshHit> NavMesh::NearestEdge(Vec3 point) {
  const std::optional<Place> place = Nearest(point);
  if (!place) return std::nullopt;
  Library& library = Built();
  NavMeshHit hit;
  Vec3 normal;
  library.query.findDistanceToWall(place->polygon, &place->position.x, kSearchBox[0], &library.filter, &hit.distance,
                                   &hit.position.x, &normal.x);
  // The library reports the full search radius, 5, when it meets no edge within it.
  if (hit.distance >= kSearchBox[0]) return std::nullopt;
  hit.position = library.OnFloor(hit.position);
  return hit;
}

NavMesh::Place NavMesh::Slide(const Place& from, Vec3 to) {
  // A polygon's reference belongs to one build, so a place from another version is looked up again
  // by its position.
  const std::optional<Place> start = from.version == version_ ? from : Nearest(from.position);
  if (!start) return {to};
  Library& library = Built();
  constexpr int kMostCrossed = 16;
  dtPolyRef crossed[kMostCrossed];
  int count = 0;
  Vec3 end;
  library.query.moveAlongSurface(start->polygon, &start->position.x, &to.x, &library.filter, &end.x, crossed, &count,
                                 kMostCrossed);
  // The last polygon crossed is kept with the place, so that the next Slide can start from it
  // without a search.
  return count > 0 ? Place{library.OnFloor(end), crossed[count - 1], version_} : *start;
}

void NavMesh::OnEnabled() {
  RunningSet<NavMesh>::Join(this);
  // Obstacles may have come or gone while this mesh was off, so an old build is not used again.
  MarkChanged();
}

void NavMesh::OnDisabled() {
  RunningSet<NavMesh>::Leave(this);
}

void NavObstacle::OnEnabled() {
  RunningSet<NavObstacle>::Join(this);
  // Switching on or off is what gets reported here. An obstacle that merely moves leaves its hole
  // where it was until something calls MarkChanged.
  MarkActiveMeshChanged();
}

void NavObstacle::OnDisabled() {
  RunningSet<NavObstacle>::Leave(this);
  MarkActiveMeshChanged();
}

TYPES(NavMesh, NavObstacle);

}  // namespace engine
