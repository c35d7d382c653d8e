/*
 * Holds the fixed places of the motel, which are read from a config and shared through
 * GuestFixedPoint, and the slots made from them. It also answers whether a box stands in the way
 * of the cars, and hands out points from a list one at a time.
 */
#include "game/base/guests/GuestPoints.h"

#include "game/framework/Configs.h"

namespace game {

ParkingInfo::ParkingInfo(Vec3 point, ParkDirection orientation) {
  HOOK_NEW(point, orientation);
  parkPoint = point;
  parkOrientation = orientation;
}

Vec3 ParkingInfo::ParkPoint() const {
  HOOK(&ParkingInfo::ParkPoint, this);
  return parkPoint;
}

ParkDirection ParkingInfo::ParkOrientation() const {
  HOOK(&ParkingInfo::ParkOrientation, this);
  return parkOrientation;
}

GuestFixedPoint::GuestFixedPoint() {
  HOOK_NEW();
  // Without the config the built-in values stay. The two points below are copied afterwards, so
  // that they follow the file.
  if (const auto file = Configs::Manager().GetData<MotelSceneGuestPosConfigData>())
    MotelSceneGuestPosConfigData::operator=(*file);
  P_GuestBornPos = GuestBornPos;
  P_GuestDestroyPos = GuestDestroyPos;
}

// The road leads from the gate to the last bay.
bool GuestFixedPoint::RoadCrosses(const Bounds& place) const {
  const std::array road{P_CarPath_B, P_CarPath_C, P_CarPath_D, Vec3{P_OutPark8.x, 0, P_CarPath_D.z}};
  for (size_t i = 1; i < road.size(); ++i) {
    // The ray runs at the height of the box's centre, so the road counts as crossing the box
    // whatever height either has.
    const Vec3 way = road[i] - road[i - 1], from{road[i - 1].x, place.Center().y, road[i - 1].z};
    const auto hit = place.Hit({from, way.Normalized()});
    // A ray has no end, so the distance is compared with the stretch: on one 10 long, a hit at 12
    // lies beyond its corner and does not count.
    if (hit && *hit <= way.Length()) return true;
  }
  return false;
}

PointArrayDispose::PointArrayDispose(std::vector<Vec3> points) {
  HOOK_NEW(points);
  pointList = std::move(points);
}

bool PointArrayDispose::GetNextPoint(Vec3& point) {
  HOOK(&PointArrayDispose::GetNextPoint, this, point);
  return PopPlace(pointList, point);
}

bool PointArrayDispose::NextPoint(Vec3& point) {
  HOOK(&PointArrayDispose::NextPoint, this, point);
  // Cleared first, so that an old value is not taken for a point when the list is empty.
  point = {};
  return PopPlace(pointList, point);
}

template struct GuestPositionPool<OccupyPoint>;

const bool kGuestPointsExposed = script::Expose<&GuestFixedPoint::Current>();
TYPES(ParkDirection, ParkingInfo, MotelSceneGuestPosConfigData, GuestFixedPoint, PointArrayDispose, OccupyPoint,
      PositionUsedJudge, GuestPositionPool<OccupyPoint>);

}  // namespace game
