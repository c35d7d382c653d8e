/*
 * Builds lines of waypoints as chains linked in both directions, with each point also knowing its
 * line. The line owns its points; the Reset methods only set references.
 */
#include "game/maps/waypoints/Waypoints.h"

namespace game {

void Waypoint::ResetPrev(Waypoint* point) {
  HOOK(&Waypoint::ResetPrev, this, point);
  prev = point;
}

void Waypoint::ResetNext(Waypoint* point) {
  HOOK(&Waypoint::ResetNext, this, point);
  next = point;
}

void Waypoint::ResetLine(Waypoints* line) {
  HOOK(&Waypoint::ResetLine, this, line);
  this->line = line;
}

void Waypoint::ResetLoop(Waypoint* point) {
  HOOK(&Waypoint::ResetLoop, this, point);
  // Null clears this side only.
  loop = point;
  if (point) point->loop = this;
}

void Waypoint::ResetPos() {
  HOOK(&Waypoint::ResetPos, this);
  // Rounding goes through whole centimetres: 1.237 becomes 124 and then 1.24.
  const auto snapped = [](FP metres) { return FP(RoundToInt(metres.ToFloat() * 100)) / 100; };
  pos = {snapped(pos.x), 0, snapped(pos.z)};
}

Waypoints::Waypoints(LineType type, const std::vector<FPVec3>& positions) : lineType(type) {
  HOOK_NEW(type, positions);
  const auto link = [](Waypoint& from, Waypoint& to) {
    from.ResetNext(&to);
    to.ResetPrev(&from);
  };
  for (const FPVec3& position : positions) {
    auto point = std::make_unique<Waypoint>();
    point->pos = position;
    point->ResetLine(this);
    if (!points.empty()) link(*points.back(), *point);
    points.push_back(std::move(point));
  }
  // A loop's last point leads back to its first. A single point is not linked to itself, and other
  // types keep open ends.
  if (type == LineType::Loop && points.size() > 1) link(*points.back(), *points.front());
}

TYPES(Waypoint, Waypoints, WaypointLineType);

}  // namespace game
