// GuestCommonInfo is what the guest manager knows of one guest: the server's record, the places that the guest holds,
// and the guest's timetable.
#pragma once

#include "game/base/yard/GuestPoints.h"
#include "game/data/tables/rows/Guests.h"
#include "game/data/tables/rows/Table.h"

namespace game {

// What a guest does after the greeting. Line: goes straight to bed; Active: wanders; Inactive: stands about.
enum class GuestBehaviorMode { None, Line, Active, Inactive };
ENUM(GuestBehaviorMode, None, Line, Active, Inactive)

enum class CarState { None, IsComing, Arrived, Leaving };
ENUM(CarState, None, IsComing, Arrived, Leaving)

// GuestClock is the second of the day that the guests' timetables are compared with. The day's clock starts again at
// nightfall, but for the guests the night is later than any time of their timetables.
int GuestClock();
bool IsGuestsNight();

class GuestCommonInfo : public Hookable {
 public:
  std::string guestGUID;
  int guestID = 0, checkOut = 0;
  int guestCheckPointOfTime = 0;
  int getNetDataTime = 0;  // the GuestClock when the guest was first listed
  bool inThePark = false;
  Vec3 roomPoint, stopPoint;
  std::shared_ptr<ParkingInfo> parkingInfo;
  FIELDS(GuestCommonInfo, guestGUID, guestID, checkOut, guestCheckPointOfTime, getNetDataTime, inThePark, roomPoint,
         stopPoint, parkingInfo)

  // The guest table must have a row for `id`.
  GuestCommonInfo(const std::string& guid, int id, int checkOutValue);

  // SetParkAndRoomAndStopPoint takes the places that the guest still lacks from the guest manager's pools.
  void SetParkAndRoomAndStopPoint();
  bool HasAllPlaces() const;

  std::string GuestGUID() const;
  int GuestID() const;
  int CheckOut() const;
  void set_CheckOut(int value);
  bool CheckOutBoolValue() const;

  std::string GuestPath() const;
  std::string GuestName() const;
  std::string VehiclesPath() const;
  std::string VehiclesName() const;
  bool Vehicles() const;
  GuestBehaviorMode GuestMode() const;

  // BornTime and GoSleepTime are times of the day on which the guest arrives, LeaveRoomTime and LeaveMotelTime of the
  // next day.
  int BornTime() const;
  int GoSleepTime() const;
  int LeaveRoomTime() const;
  int LeaveMotelTime() const;
  CarState GetCarState() const;

 private:
  const GuestFix& Row() const { return *guestFixData.Get(guestID); }

  Table<GuestFix> guestFixData;
};

}  // namespace game
