// What the guest manager knows of one guest: the server's record, the places that he holds, and his timetable.
#pragma once

#include "game/base/guests/GuestPoints.h"
#include "game/data/tables/rows/Guests.h"
#include "game/data/tables/rows/Table.h"

namespace game {

enum class GuestBehaviorMode { None, Line, Active, Inactive };  // straight to bed, wanders, stands about
ENUM(GuestBehaviorMode, None, Line, Active, Inactive)

enum class CarState { None, IsComing, Arrived, Leaving };
ENUM(CarState, None, IsComing, Arrived, Leaving)

// The second of the day that timetables are compared with. The day clock starts again at nightfall, but for guests the
// night is later than any time.
int GuestClock();
bool IsGuestsNight();

class GuestCommonInfo : public Hookable {
 public:
  std::string guestGUID;
  int guestID = 0, checkOut = 0;
  int guestCheckPointOfTime = 0;
  int getNetDataTime = 0;  // GuestClock at first sight
  bool inThePark = false;
  Vec3 roomPoint, stopPoint;
  std::shared_ptr<ParkingInfo> parkingInfo;
  FIELDS(GuestCommonInfo, guestGUID, guestID, checkOut, guestCheckPointOfTime, getNetDataTime, inThePark, roomPoint,
         stopPoint, parkingInfo)

  // The guest table must have his row.
  GuestCommonInfo(const std::string& guid, int id, int checkOutValue);

  // Takes what he still lacks from the manager's pools.
  void SetParkAndRoomAndStopPoint();
  bool HasHisPlaces() const;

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

  // The first two are times of the day that he comes, the others of the next.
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
