// MapOf and RoutesOf turn a drawing into the grid, the wall lines and the robots' routes.
#include "engine/core/Json.h"
#include "game/battle/geometry/TSVectorExtensions.h"
#include "game/battle/places/BattlePlace.h"

namespace game {
namespace {

constexpr int kCentimetres = 100;
// Distances from a cell's middle, in centimetres. A wall line on the very edge might be registered on the blocked cell,
// where no figure would meet it.
constexpr int kToWallLine = 45;
constexpr int kRoundTheCorner = 55;
constexpr int kLongestStep = 4;

template <class T>
std::string AsText(const T& value) {
  return ToJsonText(WriteNested(value));
}

// GridOf adds a rim of blocked cells, so that no step looks beside the grid.
GridGraphData GridOf(const PlaceDrawing& drawing) {
  const Int2 low = drawing.low - Int2{1, 1}, high = drawing.high + Int2{1, 1};
  const Int2 size = high - low + Int2{1, 1};
  std::vector<std::vector<int>> nodes(size.x, std::vector<int>(size.y));
  for (const PlaceArea& area : drawing.areas) {
    area.EachCell([&](Int2 cell, char sign) {
      const Int2 node = area.SpotOf(cell) - low;
      nodes[node.x][node.y] |= int(drawing.legend[sign].IsFree());
    });
  }
  return {.Width = size.x,
          .Depth = size.y,
          .NodesJson = AsText(nodes),
          .unclampedSize = {float(size.x), float(size.y)},
          .center = {(low.x + high.x) / 2.0f, 0, (low.y + high.y) / 2.0f},
          .aspectRatio = 1,
          .nodeSize = 1};
}

// WallLinesOf makes one line for each straight run of edges between free and blocked cells. Two lines meet in every
// corner, because figures could not slide round it otherwise. The cell of a solid thing has no line, because a cell
// with a line would stay blocked when the thing is removed.
PolylinePointGraphData WallLinesOf(const PlaceDrawing& drawing) {
  std::vector<std::vector<int>> xs, ys, zs;
  for (const PlaceArea& area : drawing.areas) {
    for (const Int2 side : {Int2{0, 1}, {1, 0}, {0, -1}, {-1, 0}}) {
      const Int2 along{std::abs(side.y), std::abs(side.x)};
      const auto hasLine = [&](Int2 spot) {
        const PlanSign& sign = drawing.legend[area.At(area.CellOf(spot))];
        return sign.IsFree() && !sign.IsSolidThing() && !drawing.legend[area.At(area.CellOf(spot + side))].IsFree();
      };
      area.EachCell([&](Int2 cell, char) {
        const Int2 first = area.SpotOf(cell);
        if (!hasLine(first) || hasLine(first - along)) return;
        Int2 last = first;
        while (hasLine(last + along)) last = last + along;
        const auto endAt = [&](Int2 spot, Int2 onwards) {
          const PlanSign& next = drawing.legend[area.At(area.CellOf(spot + onwards))];
          const int reach = next.IsFree() && !next.IsSolidThing() ? kRoundTheCorner : kToWallLine;
          return Int2{spot.x * kCentimetres + side.x * kToWallLine + onwards.x * reach,
                      spot.y * kCentimetres + side.y * kToWallLine + onwards.y * reach};
        };
        const Int2 from = endAt(first, Int2{} - along), to = endAt(last, along);
        xs.push_back({from.x, to.x});
        ys.push_back({0, 0});
        zs.push_back({from.y, to.y});
      });
    }
  }
  return {.precision = kCentimetres,
          .OpenLines_X_Json = AsText(xs),
          .OpenLines_Y_Json = AsText(ys),
          .OpenLines_Z_Json = AsText(zs),
          .CloseLines_X_Json = "[]",
          .CloseLines_Y_Json = "[]",
          .CloseLines_Z_Json = "[]"};
}

WaypointRoute RouteOf(const PlaceDrawing& drawing, const PlanLine& line, WaypointLineType type) {
  const size_t corners = line.words.size();
  const auto corner = [&](size_t index) { return FPVec3::FromFloat(drawing.Point(line, index)); };
  WaypointRoute route{type, {corner(0)}};
  for (size_t i = 1; i < corners + (type == WaypointLineType::Loop); ++i) {
    const FPVec3 from = corner(i - 1), leg = corner(i % corners) - from;
    const int steps = Ceiling(leg.Length() / kLongestStep).ToInt();
    for (int step = 1; step <= steps; ++step) route.points.push_back(from + leg * step / steps);
  }
  if (type == WaypointLineType::Loop) route.points.pop_back();
  return route;
}

}  // namespace

AllGraphNodeData MapOf(const PlaceDrawing& drawing) {
  return {{GridOf(drawing)}, {WallLinesOf(drawing)}};
}

std::vector<WaypointRoute> RoutesOf(const PlaceDrawing& drawing) {
  using enum Waypoints::LineType;
  const std::pair<const char*, WaypointLineType> kTypes[] = {{"loop", Loop}, {"trunk", Trunk}, {"branch", Branch}};
  std::vector<WaypointRoute> routes;
  for (const PlanLine& line : drawing.plan.header) {
    for (const auto& [key, type] : kTypes)
      if (line.key == key) routes.push_back(RouteOf(drawing, line, type));
  }
  return routes;
}

}  // namespace game
