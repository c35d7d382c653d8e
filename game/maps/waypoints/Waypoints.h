// Waypoints are the lines along which robots find their way about a battle map. They are part of the simulation, not of
// the scene.
#pragma once

#include "engine/fixed/FPVector.h"
#include "game/Common.h"

namespace game {

class Waypoints;

class Waypoint : public Entry {
 public:
  Ref<Waypoint> prev;
  Ref<Waypoint> next;
  Ref<Waypoint> loop;  // where a trunk leaves a loop, their two points are partners
  Ref<Waypoints> line;
  FPVec3 pos;
  FIELDS(Waypoint, prev, next, loop, line, pos)

  void ResetPrev(Waypoint* point);
  void ResetNext(Waypoint* point);
  void ResetLine(Waypoints* line);
  void ResetLoop(Waypoint* point);  // in both directions; former partners keep their side
  void ResetPos();                  // to the nearest centimetre on the ground
};

class Waypoints : public Entry {
 public:
  enum class LineType { Trunk, Branch, Loop };

  LineType lineType = LineType::Trunk;
  std::vector<std::unique_ptr<Waypoint>> points;

  // These are for an editor.
  bool showGizmos = true;
  Color gizmoColor{0, 1, 1, 1}, lineColor{0, 1, 1, 1};
  float maxDistance = 10;
  Ref<Waypoint> headPoint;
  FIELDS(Waypoints, lineType, showGizmos, gizmoColor, lineColor, maxDistance, headPoint)

  Waypoints(LineType type, const std::vector<FPVec3>& positions);
};

using WaypointLineType = Waypoints::LineType;
ENUM(WaypointLineType, Trunk, Branch, Loop)

// WaypointRoute is what a line is made from. A trunk begins on a point of the loop.
struct WaypointRoute {
  WaypointLineType type{};
  std::vector<FPVec3> points{};
  FIELDS(WaypointRoute, type, points)
};

}  // namespace game
