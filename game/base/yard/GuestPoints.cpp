#include "game/base/yard/GuestPoints.h"

#include "engine/navigation/NavGrid.h"
#include "game/base/yard/BuildSceneMap.h"
#include "game/base/yard/BuildingKind.h"
#include "game/data/Model.h"
#include "game/data/buildings/BuildingsInfo.h"
#include "game/framework/Configs.h"

namespace game {
namespace {

// TouchesCell asks about the cells under a car, whichever way it faces.
bool TouchesCell(Vec3 car, BuildSceneMap::Test test) {
  constexpr float kToTheSide = 0.5f;  // a little less than half a car, because the grid's nodes are half a metre apart
  const BuildSceneMap* map = BuildSceneMap::map();
  return map && std::ranges::any_of(std::array{Vec3{-1, 0, -1}, Vec3{-1, 0, 1}, Vec3{1, 0, -1}, Vec3{1, 0, 1}},
                                    [&](Vec3 corner) {
                                      const GridNodeBuild* cell = map->GetNodeGridOnMap(car + corner * kToTheSide);
                                      return cell && test(*cell);
                                    });
}

}  // namespace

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

std::vector<Vec3> GuestFixedPoint::RoadTo(Vec3 bay) const {
  constexpr Vec3 kBehindAParkedCar{0, 0, -3};
  const NavGrid* grid = NavGrid::Active();
  return grid ? grid->FindRoad(P_CarPath_B, bay + kBehindAParkedCar) : std::vector<Vec3>{};
}

bool GuestFixedPoint::IsInABay(Vec3 point) const {
  constexpr float kHalfABay = 1.95f, kHalfACar = 2;
  return slotsAreBays && std::ranges::any_of(Slots(), [point](Vec3 bay) {
           return std::abs(point.x - bay.x) < kHalfABay && point.z > bay.z + kBeforeTheBay.z &&
                  point.z < bay.z + kHalfACar;
         });
}

// Heaps have no plot, so cars may drive close by them.
bool GuestFixedPoint::IsOnAPlot(Vec3 point) {
  return TouchesCell(point, [](const GridNodeBuild& cell) {
    const auto building = cell.buildingGUID.empty() ? nullptr : model::Buildings().Find(cell.buildingGUID);
    return building && !BuildingKind::Of(building->Kind()).IsHeap();
  });
}

bool GuestFixedPoint::IsOffRoad(Vec3 point) {
  constexpr auto isScenery = [](const GridNodeBuild& cell) { return cell.IsUnderScenery(); };
  return point.z < Current().asphaltEdge || IsOnAPlot(point) ||
         (!Current().IsInABay(point) && TouchesCell(point, isScenery));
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
