#include "game/battle/robots/Targets.h"

#include "game/battle/geometry/RandomStream.h"
#include "game/battle/geometry/ToolsUtil.h"
#include "game/battle/map/PVPSceneMap.h"

namespace game {
namespace {

// CellWithLeast returns the first of equal cells.
template <class Measure>
const GridNodePVP* CellWithLeast(const std::vector<GridNodePVP*>& cells, Measure measure) {
  const GridNodePVP* best = nullptr;
  FP least = FP::Max();
  for (const GridNodePVP* cell : cells)
    if (const FP value = measure(cell->nodeTSPosition); value < least) std::tie(best, least) = std::pair(cell, value);
  return best;
}

}  // namespace

void CellSearch::OnStart() {
  HOOK_OVER(&CellSearch::OnStart, Task::OnStart, this);
  nowGrid = &OwnCell();
}

TaskStatus SearchGrid::OnUpdate() {
  HOOK_OVER(&SearchGrid::OnUpdate, Task::OnUpdate, this);
  escape->grids.clear();
  const Int2 reach{*sarDis, *sarDis}, low = map->NearNode(nowGrid->Node - reach),
                                      high = map->NearNode(nowGrid->Node + reach);
  for (int x = low.x; x <= high.x; ++x) {
    for (int y = low.y; y <= high.y; ++y) {
      GridNodePVP* cell = CellAt(map->allMap[0], {x, y});
      if (cell && cell != nowGrid && !cell->waypoints.empty() && map->CanVisibleSpace(nowGrid->Node, cell->Node))
        escape->grids.push_back(cell);
    }
  }
  return StatusOf(!escape->grids.empty());
}

TaskStatus GridTarget::OnUpdate() {
  HOOK_OVER(&GridTarget::OnUpdate, Task::OnUpdate, this);
  const bool hunted = escape->hatedPlayer && !escape->hatedPlayer->isDead();
  const FPVec3 here = OwnPosition(), away = hunted ? here - escape->hatedPlayer->position() : player->facing();
  const GridNodePVP* best = CellWithLeast(escape->grids, [&](FPVec3 middle) {
    return mind->TooClose(here, middle) ? FP::Max() : ToolsUtil::GetAngle(middle - here, away);
  });
  if (best) escape->target = best->nodeTSPosition;
  return StatusOf(best);
}

TaskStatus BoundaryTarget::OnUpdate() {
  HOOK_OVER(&BoundaryTarget::OnUpdate, Task::OnUpdate, this);
  if (!explore->boundary) return TaskStatus::Failure;
  const GridNodePVP* best =
      CellWithLeast(explore->boundary->Nodes, [&](FPVec3 middle) { return (middle - player->position()).Length(); });
  if (best) explore->target = best->nodeTSPosition;
  return StatusOf(best);
}

TaskStatus SearchWaypoint::OnUpdate() {
  HOOK_OVER(&SearchWaypoint::OnUpdate, Task::OnUpdate, this);
  const int spin = Chance().Int(0, 8);
  const GridNodePVP* cell = nullptr;
  const auto hasWaypoint = [&cell, &cells = map->allMap[0]](Int2 node) {
    cell = CellAt(cells, node);
    return cell && !cell->waypoints.empty();
  };
  if (!map->IsSpiralSpace(nowGrid->Node, *sarDis, hasWaypoint, spin / 2, spin & 1)) return TaskStatus::Failure;
  if (auto* route = dynamic_cast<RouteBlackboard*>(BoardOf(type))) route->point = cell->waypoints.front();
  return TaskStatus::Success;
}

bool WayChoice::TooClose(FPVec3 point) const {
  HOOK(&WayChoice::TooClose, this, point);
  const PassData& pass = IsPredicted() ? player->Get<OperateDataComponent>() : player->sync();
  const FP step = ToolsUtil::StepOffset(SpeedAt(pass.motionData.moveSpeedFactor));
  return step > ToolsUtil::GetDistance(OwnPosition(), point) || mind->TooClose(OwnPosition(), point);
}

void WaypointTarget::OnStart() {
  HOOK_OVER(&WaypointTarget::OnStart, Task::OnStart, this);
  auto* route = dynamic_cast<RouteBlackboard*>(BoardOf(type));
  if (route && route->direction == 0)
    route->direction = Chance().Bool(FP(1) / 2) == (type == ActionType::Explore) ? 1 : -1;
}

TaskStatus WaypointTarget::OnUpdate() {
  HOOK_OVER(&WaypointTarget::OnUpdate, Task::OnUpdate, this);
  auto* route = dynamic_cast<RouteBlackboard*>(BoardOf(type));
  Waypoint* next = route && route->point && route->point->line ? Onward(*route->point, route->direction) : nullptr;
  // Points that are as good as reached are passed over. Between two points that lie close together a robot has arrived
  // at both, and would never walk on.
  for (int passed = 0; next && passed < 3 && TooClose(next->pos); ++passed) {
    const GridNodePVP* cell = map->GetNodeGridOnMap(next->pos);
    next = Onward(cell && !cell->waypoints.empty() ? *cell->waypoints.front() : *next, route->direction);
  }
  if (next) route->target = next->pos;
  return StatusOf(next);
}

Waypoint* WaypointTarget::Onward(Waypoint& point, int direction) const {
  const bool leaving = type == ActionType::Retreat;
  switch (point.line->lineType) {
    case WaypointLineType::Trunk:
      if (leaving) return PointToNext(point);
      return !point.prev && point.loop ? PointToLoop(point) : PointToPrev(point);
    case WaypointLineType::Loop:
      if (leaving && point.loop) return PointToLoop(point);
      return direction > 0 ? PointToPrev(point) : direction < 0 ? PointToNext(point) : nullptr;
    default:
      return PointToPrev(point);
  }
}

Waypoint* WaypointTarget::PointToLoop(Waypoint& point) const {
  HOOK(&WaypointTarget::PointToLoop, this, point);
  return TooClose(point.pos) ? point.loop.Get() : &point;
}

Waypoint* WaypointTarget::PointToPrev(Waypoint& point) const {
  HOOK(&WaypointTarget::PointToPrev, this, point);
  return PointTowards(point, point.prev.Get());
}

Waypoint* WaypointTarget::PointToNext(Waypoint& point) const {
  HOOK(&WaypointTarget::PointToNext, this, point);
  return PointTowards(point, point.next.Get());
}

Waypoint* WaypointTarget::PointTowards(Waypoint& point, Waypoint* beyond) const {
  const bool past = beyond && Dot(beyond->pos - point.pos, OwnPosition() - point.pos) > 0;
  return past || TooClose(point.pos) ? beyond : &point;
}

TaskStatus PathTarget::OnUpdate() {
  HOOK_OVER(&PathTarget::OnUpdate, Task::OnUpdate, this);
  for (std::vector<Vec3>& path = retreat->path; !path.empty();) {
    const FPVec3 corner = FPVec3::FromFloat(path.front());
    path.erase(path.begin());
    if (TooClose(corner)) continue;
    retreat->target = corner;
    return TaskStatus::Success;
  }
  return TaskStatus::Failure;
}

LIVE_FIELDS(CellSearch, nowGrid);
TYPES(SearchGrid, GridTarget, BoundaryTarget, SearchWaypoint, WaypointTarget, PathTarget);

}  // namespace game
