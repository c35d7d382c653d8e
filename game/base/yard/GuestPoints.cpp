#include "game/base/yard/GuestPoints.h"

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
  if (const auto file = Configs::Manager().GetData<MotelSceneGuestPosConfigData>())
    MotelSceneGuestPosConfigData::operator=(*file);
  P_GuestBornPos = GuestBornPos;
  P_GuestDestroyPos = GuestDestroyPos;
}

std::vector<Vec3> GuestFixedPoint::Slots() const {
  std::vector<Vec3> slots{P_OutPark15, P_OutPark14, P_OutPark13, P_OutPark12, P_OutPark11, P_OutPark10,
                          P_OutPark9,  P_OutPark8,  P_OutPark7,  P_OutPark6,  P_OutPark5,  P_OutPark4};
  std::erase(slots, Vec3{});
  return slots;
}

int GuestFixedPoint::BaysBehind(const Bounds& place) const {
  constexpr float kHalfALane = 1;
  const auto isBehind = [&place](Vec3 bay) {
    return place.min.x < bay.x + kHalfALane && place.max.x > bay.x - kHalfALane && place.min.z < bay.z &&
           place.max.z > bay.z + kBeforeTheBay.z;
  };
  return slotsAreBays ? int(std::ranges::count_if(Slots(), isBehind)) : 0;
}

// The road leads from the gate to the last bay.
bool GuestFixedPoint::RoadCrosses(const Bounds& place) const {
  const std::array road{P_CarPath_B, P_CarPath_C, P_CarPath_D, Vec3{P_OutPark8.x, 0, P_CarPath_D.z}};
  for (size_t i = 1; i < road.size(); ++i) {
    const Vec3 way = road[i] - road[i - 1], from{road[i - 1].x, place.Center().y, road[i - 1].z};
    const auto hit = place.Hit({from, way.Normalized()});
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
  point = {};
  return PopPlace(pointList, point);
}

template struct GuestPositionPool<OccupyPoint>;

const bool kGuestPointsExposed = script::Expose<&GuestFixedPoint::Current>();
TYPES(ParkDirection, ParkingInfo, MotelSceneGuestPosConfigData, GuestFixedPoint, PointArrayDispose, OccupyPoint,
      PositionUsedJudge, GuestPositionPool<OccupyPoint>);

}  // namespace game
