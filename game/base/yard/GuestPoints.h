// The places that guests and their cars use, and the small records that go with them.
#pragma once

#include "game/Common.h"

namespace game {

enum class ParkDirection { N, S, E, W };  // where a parked car looks; north is +z
ENUM(ParkDirection, N, S, E, W)

struct ParkingInfo : Hookable {
  Vec3 parkPoint{};
  ParkDirection parkOrientation = ParkDirection::N;
  FIELDS(ParkingInfo, parkPoint, parkOrientation)

  ParkingInfo() = default;
  ParkingInfo(Vec3 point, ParkDirection orientation);
  Vec3 ParkPoint() const;
  ParkDirection ParkOrientation() const;
};

// The contents of content/Configs/MotelSceneGuestPosConfigData.json. A slot at the origin does not exist.
struct MotelSceneGuestPosConfigData {
  Vec3 GuestBornPos{22, 0, 16}, GuestDestroyPos{73, 0, 17}, P_Park2{68, 0, 42};
  Vec3 P_OutPark4{57, 0, 14}, P_OutPark5{44, 0, 14}, P_OutPark6{67, 0, 14}, P_OutPark7{34, 0, 14},
      P_OutPark8{49, 0, 14}, P_OutPark9{62, 0, 14}, P_OutPark10{39, 0, 14}, P_OutPark11{29, 0, 14},
      P_OutPark12{72, 0, 14}, P_OutPark13{24, 0, 14}, P_OutPark14{}, P_OutPark15{};
  Vec3 P_Room1{36, 0, 56}, P_Room2{40, 0, 56}, P_Room3{60, 0, 56}, P_Room4{64, 0, 56}, P_Room5{37, 0, 56},
      P_Room6{39.5f, 0, 56}, P_Room7{58, 0, 56}, P_Room8{63, 0, 56}, P_Room9{38, 0, 56}, P_Room10{40.5f, 0, 56},
      P_Room11{59, 0, 56}, P_Room12{62, 0, 56};
  Vec3 P_Stop1{64.5f, 0, 55.5f}, P_Stop2{51.5f, 0, 55.5f}, P_Stop3{47.5f, 0, 56.5f}, P_Stop4{35.5f, 0, 54.5f},
      P_Stop5{35.5f, 0, 30.5f}, P_Stop6{46.5f, 0, 30.5f}, P_Stop7{52.5f, 0, 30.5f}, P_Stop8{64.5f, 0, 37.5f},
      P_Stop9{46.5f, 0, 34.5f}, P_Stop10{64.5f, 0, 44.5f}, P_Stop11{64.5f, 0, 49.5f}, P_Stop12{35.5f, 0, 34.5f};
  Vec3 P_CarPath_A{22, 0, 16}, P_CarPath_B{50, 0, 16}, P_CarPath_C{50, 0, 35}, P_CarPath_D{65, 0, 35},
      P_CarPath_E{73, 0, 17};
  bool slotsAreBays = false;  // true: slots in the car park, facing north; false: slots along the street, facing east
  Vec3 gate{};                // a point just inside the gate; beyond it there is no walking grid
  float asphaltEdge = 0;      // cars drive only where z is greater
  FIELDS(MotelSceneGuestPosConfigData, GuestBornPos, GuestDestroyPos, P_Park2, P_OutPark4, P_OutPark5, P_OutPark6,
         P_OutPark7, P_OutPark8, P_OutPark9, P_OutPark10, P_OutPark11, P_OutPark12, P_OutPark13, P_OutPark14,
         P_OutPark15, P_Room1, P_Room2, P_Room3, P_Room4, P_Room5, P_Room6, P_Room7, P_Room8, P_Room9, P_Room10,
         P_Room11, P_Room12, P_Stop1, P_Stop2, P_Stop3, P_Stop4, P_Stop5, P_Stop6, P_Stop7, P_Stop8, P_Stop9, P_Stop10,
         P_Stop11, P_Stop12, P_CarPath_A, P_CarPath_B, P_CarPath_C, P_CarPath_D, P_CarPath_E, slotsAreBays, gate,
         asphaltEdge)
};

constexpr Vec3 kBeforeTheBay{0, 0, -6.3f};  // here a car can turn in the lane without hitting its neighbours

// GuestFixedPoint has the points of that file, which is read once, or the defaults if there is no file.
struct GuestFixedPoint : MotelSceneGuestPosConfigData {
  Vec3 P_GuestBornPos{}, P_GuestDestroyPos{};
  Vec3 P_Park1{70, 0, 42}, P_Park3{72, 0, 34.5f};
  FIELDS(GuestFixedPoint, P_GuestBornPos, P_GuestDestroyPos, P_Park1, P_Park3)

  GuestFixedPoint();
  std::vector<Vec3> Slots() const;  // the last one is handed out first

  // RoadTo returns how a car drives from the gate to the bay, or nothing if it cannot.
  std::vector<Vec3> RoadTo(Vec3 bay) const;
  // Whether a car at this point would stand on a building's plot; or on one, on a flower bed or beside the asphalt.
  static bool IsOnAPlot(Vec3 point);
  static bool IsOffRoad(Vec3 point);

  static const GuestFixedPoint& Current() { return PerWorld<GuestFixedPoint>(); }

 private:
  bool IsInABay(Vec3 point) const;
};

// PointArrayDispose has the way points to visit. Each is removed when it is taken, and the last one is taken first.
struct PointArrayDispose : Hookable {
  std::vector<Vec3> pointList{};
  FIELDS(PointArrayDispose, pointList)

  PointArrayDispose() = default;
  explicit PointArrayDispose(std::vector<Vec3> points);
  bool GetNextPoint(Vec3& point);  // does not change `point` when no way point is left
  bool NextPoint(Vec3& point);     // sets `point` to zero when no way point is left
};

// OccupyPoint, PositionUsedJudge and GuestPositionPool are for scripts that keep their own account of places.

struct OccupyPoint {
  bool isUsed = false;
  Vec3 point{};
  FIELDS(OccupyPoint, isUsed, point)
};

struct PositionUsedJudge {
  int allPosAmount = 0;
  Dictionary<std::string, OccupyPoint> parkPoint{}, roomPoint{}, stopPoint{};
  FIELDS(PositionUsedJudge, allPosAmount, parkPoint, roomPoint, stopPoint)
};

template <class T>
struct GuestPositionPool : Hookable {
  std::vector<std::shared_ptr<T>> workList{}, idleList{};
  FIELDS(GuestPositionPool, workList, idleList)

  std::shared_ptr<T> GetIdleObj() {
    HOOK_INLINE(&GuestPositionPool::GetIdleObj, this);
    if (idleList.empty()) return Log::Warning("空闲对象不足!"), nullptr;
    workList.push_back(idleList.front());
    idleList.erase(idleList.begin());
    return workList.back();
  }

  void RestoreObj(std::shared_ptr<T> object) { HOOK_INLINE(&GuestPositionPool::RestoreObj, this, object); }
};

// If the stack is empty, PopPlace returns false and does not change `taken`.
template <class T>
bool PopPlace(std::vector<T>& stack, T& taken) {
  if (stack.empty()) return false;
  taken = std::move(stack.back());
  stack.pop_back();
  return true;
}

}  // namespace game
