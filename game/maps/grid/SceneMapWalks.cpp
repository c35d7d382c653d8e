// How SceneMap walks along lines and rings and to neighbours. The order of the cells decides what robots see and find
// first.
#include "game/maps/grid/SceneMap.h"

namespace game {
namespace {

int Sign(int value) {
  return (value > 0) - (value < 0);
}

Int2 Gap(Int2 a, Int2 b) {
  return {std::abs(a.x - b.x), std::abs(a.y - b.y)};
}

// WalkLine returns false as soon as `visit` does. Each step takes the neighbour nearer to the straight line; a tie goes
// to the longer axis, and to z if neither is longer.
template <class Visit>
bool WalkLine(Int2 from, Int2 to, Visit&& visit) {
  // The walk moves one axis at a time from `from` to `to` and visits neither end. For a way of (2,
  // 1) it visits (1, 0) and (1, 1), and equal or adjacent cells cause no visit.
  const Int2 way = to - from;
  // The cross product grows with the distance from the straight line, so comparing it needs no
  // division. The products are taken in 64 bits because two int factors can overflow an int.
  const auto error = [way](Int2 offset) { return std::abs(int64_t(way.x) * offset.y - int64_t(way.y) * offset.x); };
  for (Int2 offset;;) {
    const Int2 alongX = offset + Int2{Sign(way.x), 0};
    const Int2 alongZ = offset + Int2{0, Sign(way.y)};
    if (alongX == way || alongZ == way) return true;

    // On an axis without distance a step would stay on the same cell, so the largest error keeps
    // it from being chosen.
    const int64_t errorX = way.x == 0 ? INT64_MAX : error(alongX);
    const int64_t errorZ = way.y == 0 ? INT64_MAX : error(alongZ);
    const bool takeZ = errorZ < errorX || (errorZ == errorX && std::abs(way.x) <= std::abs(way.y));
    offset = takeZ ? alongZ : alongX;
    if (!visit(from + offset)) return false;
  }
}

Int2 RingStart(int origin, int radius) {
  // Origins 0 to 3 mean +z, +x, -z and -x. A negative remainder gives the zero offset, from which
  // SpiralNext does not move, so each ring then checks only the centre.
  const Int2 sides[] = {{0, radius}, {radius, 0}, {0, -radius}, {-radius, 0}};
  return origin % 4 >= 0 ? sides[origin % 4] : Int2{};
}

}  // namespace

void SceneMap::GetVisibleSpace(std::vector<Int2>& nodes, Int2 from, Int2 to) const {
  HOOK(&SceneMap::GetVisibleSpace, this, nodes, from, to);
  nodes.clear();
  WalkLine(from, to, [&nodes](Int2 cell) {
    nodes.push_back(cell);
    return true;
  });
}

bool SceneMap::IsVisibleSpace(Int2 from, Int2 to, const CheckNode& check) const {
  HOOK(&SceneMap::IsVisibleSpace, this, from, to, check);
  return check && WalkLine(from, to, check);
}

// The search ends with true at the first accepted cell. The centre comes first or last, depending
// on `insideOut`, and is not tested with IsOnMap.
bool SceneMap::IsSpiralSpace(Int2 node, int disMax, const CheckNode& check, int origin, bool clockwise,
                             bool insideOut) const {
  HOOK(&SceneMap::IsSpiralSpace, this, node, disMax, check, origin, clockwise, insideOut);
  if (!check) return false;
  if (insideOut && check(node)) return true;
  for (int ring = 1; ring <= disMax; ++ring) {
    const Int2 start = RingStart(origin, insideOut ? ring : disMax + 1 - ring);
    Int2 offset = start;
    do {
      // Stepping before the check puts the ring's start cell last, so reaching it again closes the
      // ring.
      offset = SpiralNext(offset, clockwise);
      if (IsOnMap(node + offset) && check(node + offset)) return true;
    } while (offset != start);
  }
  return !insideOut && check(node);
}

// The square ring is followed side by side, and each condition excludes the corner where its side
// ends. Clockwise at radius 1, (0, 1) leads to (1, 1) and then (1, 0). A negative `side` swaps
// opposite sides, which reverses the direction.
Int2 SceneMap::SpiralNext(Int2 point, bool clockwise) const {
  HOOK(&SceneMap::SpiralNext, this, point, clockwise);
  const int radius = std::max(std::abs(point.x), std::abs(point.y));
  const int side = clockwise ? radius : -radius;
  if (point.x == -side && point.y != radius) return point + Int2{0, 1};
  if (point.y == side && point.x != radius) return point + Int2{1, 0};
  if (point.x == side && point.y != -radius) return point + Int2{0, -1};
  if (point.y == -side && point.x != -radius) return point + Int2{-1, 0};
  return point;
}

// The larger gap must be 1, which accepts the eight surrounding cells but not the centre.
bool SceneMap::IsNineSquare(Int2 center, Int2 nearby) const {
  HOOK(&SceneMap::IsNineSquare, this, center, nearby);
  const Int2 gap = Gap(center, nearby);
  return std::max(gap.x, gap.y) == 1;
}

bool SceneMap::IsCrossSquare(Int2 center, Int2 edge) const {
  HOOK(&SceneMap::IsCrossSquare, this, center, edge);
  const Int2 gap = Gap(center, edge);
  return gap.x + gap.y == 1;
}

bool SceneMap::IsXCrossSquare(Int2 center, Int2 xedge) const {
  HOOK(&SceneMap::IsXCrossSquare, this, center, xedge);
  return Gap(center, xedge) == Int2{1, 1};
}

}  // namespace game
