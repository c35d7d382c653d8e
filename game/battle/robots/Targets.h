// Conditions that choose where to go, and leave it on a blackboard for MoveToTarget. They fail if there is no choice.
#pragma once

#include "game/battle/robots/RobotTask.h"

namespace game {

// Searches the cells within `sarDis` of where the robot stood when the task started.
class CellSearch : public RobotCondition {
 public:
  void OnStart() override;

  Var<SharedInt> sarDis{5};
  FIELDS(CellSearch, sarDis)

 protected:
  GridNodePVP* nowGrid = nullptr;
};

// Lists the waypoints in sight, for an escape.
struct SearchGrid : CellSearch {
  TaskStatus OnUpdate() override;
  FIELDS(SearchGrid)
};

// Of those, the one that leads most directly away from the feared player. Without one, straight on.
struct GridTarget : RobotCondition {
  TaskStatus OnUpdate() override;
  FIELDS(GridTarget)
};

// The nearest cell of the boundary that LevelChanged has found.
struct BoundaryTarget : RobotCondition {
  TaskStatus OnUpdate() override;
  FIELDS(BoundaryTarget)
};

struct SearchWaypoint : CellSearch {
  TaskStatus OnUpdate() override;

  ActionType type{};  // Explore or Retreat
  FIELDS(SearchWaypoint, type)
};

// For tasks that pass over a point which is as good as reached.
class WayChoice : public RobotCondition {
 public:
  bool TooClose(FPVec3 point) const;
  FIELDS(WayChoice)
};

// The found waypoint, or the one after it. Branches lead to the loop; trunks lead explorers to it and a retreat away.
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

// Takes the next corner off the path that StartPath has stored.
struct PathTarget : WayChoice {
  TaskStatus OnUpdate() override;
  FIELDS(PathTarget)
};

}  // namespace game
