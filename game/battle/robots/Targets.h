// These conditions choose where a player goes, and leave the place on a blackboard for MoveToTarget. They fail if there
// is no choice.
#pragma once

#include "game/battle/robots/RobotTask.h"

namespace game {

// CellSearch searches the cells within `sarDis` of where the robot stood when the task started.
class CellSearch : public RobotCondition {
 public:
  void OnStart() override;

  Var<SharedInt> sarDis{5};
  FIELDS(CellSearch, sarDis)

 protected:
  GridNodePVP* nowGrid = nullptr;
};

// SearchGrid lists the cells in sight that have a waypoint, for an escape.
struct SearchGrid : CellSearch {
  TaskStatus OnUpdate() override;
  FIELDS(SearchGrid)
};

// GridTarget chooses the cell of SearchGrid that leads most directly away from the feared player. If there is no such
// player, it chooses the one that lies most nearly straight ahead.
struct GridTarget : RobotCondition {
  TaskStatus OnUpdate() override;
  FIELDS(GridTarget)
};

// BoundaryTarget chooses the nearest cell of the boundary that LevelChanged has found.
struct BoundaryTarget : RobotCondition {
  TaskStatus OnUpdate() override;
  FIELDS(BoundaryTarget)
};

struct SearchWaypoint : CellSearch {
  TaskStatus OnUpdate() override;

  ActionType type{};  // Explore or Retreat
  FIELDS(SearchWaypoint, type)
};

// WayChoice is the base of tasks that pass over a point which is as good as reached.
class WayChoice : public RobotCondition {
 public:
  bool TooClose(FPVec3 point) const;
  FIELDS(WayChoice)
};

// WaypointTarget chooses the waypoint that was found, or the one after it. Branches lead to the loop; trunks lead
// explorers to the loop, and a retreat away from it.
struct WaypointTarget : WayChoice {
  void OnStart() override;
  TaskStatus OnUpdate() override;

  Waypoint* PointToLoop(Waypoint& point) const;
  Waypoint* PointToPrev(Waypoint& point) const;
  Waypoint* PointToNext(Waypoint& point) const;

  ActionType type{};
  FIELDS(WaypointTarget, type)

 private:
  Waypoint* PointTowards(Waypoint& point, Waypoint* beyond) const;
  Waypoint* Onward(Waypoint& point, int direction) const;
};

// PathTarget takes the next corner off the path that StartPath has stored.
struct PathTarget : WayChoice {
  TaskStatus OnUpdate() override;
  FIELDS(PathTarget)
};

}  // namespace game
