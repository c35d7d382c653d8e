#include "game/base/guests/GuestCommonInfo.h"

#include <limits>

#include "game/base/guests/GuestManager.h"
#include "game/data/Model.h"
#include "game/data/player/PlayerInfo.h"
#include "game/data/tables/ConfigExtensions.h"

namespace game {

bool IsGuestsNight() {
  return model::Player().dayType == DayType::Night;
}

int GuestClock() {
  return IsGuestsNight() ? std::numeric_limits<int>::max() : model::Player().currTime;
}

GuestCommonInfo::GuestCommonInfo(const std::string& guid, int id, int checkOutValue) {
  HOOK_NEW(guid, id, checkOutValue);
  guestGUID = guid;
  guestID = id;
  checkOut = checkOutValue;
  guestFixData = StaticData::Current().AllStaticFix<GuestFix>();
  if (!guestFixData.Get(id)) throw std::invalid_argument(fmt::format("there is no guest {}", id));
  guestCheckPointOfTime = ConfigExtensions::Value<int>(Config::GuestCheckPointOfTime);
  getNetDataTime = GuestClock();
  SetParkAndRoomAndStopPoint();
}

void GuestCommonInfo::SetParkAndRoomAndStopPoint() {
  HOOK(&GuestCommonInfo::SetParkAndRoomAndStopPoint, this);
  GuestManager* manager = GuestManager::instance();
  if (!manager) return;
  if (Vehicles() && !parkingInfo) manager->GetParkingInfo(parkingInfo, inThePark);
  if (roomPoint == Vec3{}) manager->GetRoomPoint(roomPoint);
  if (GuestMode() == GuestBehaviorMode::Inactive && stopPoint == Vec3{}) manager->GetStopPoint(stopPoint);
}

// If the player has built before all bays that are free, the guest leaves the car on the road and comes on foot.
bool GuestCommonInfo::HasAllPlaces() const {
  const GuestManager* manager = GuestManager::instance();
  const bool isBuiltOver = manager && !manager->parkingInfoStack.empty();
  return (parkingInfo || !Vehicles() || isBuiltOver) && roomPoint != Vec3{} &&
         (stopPoint != Vec3{} || GuestMode() != GuestBehaviorMode::Inactive);
}

std::string GuestCommonInfo::GuestGUID() const {
  HOOK(&GuestCommonInfo::GuestGUID, this);
  return guestGUID;
}

int GuestCommonInfo::GuestID() const {
  HOOK(&GuestCommonInfo::GuestID, this);
  return guestID;
}

int GuestCommonInfo::CheckOut() const {
  HOOK(&GuestCommonInfo::CheckOut, this);
  return checkOut;
}

void GuestCommonInfo::set_CheckOut(int value) {
  HOOK(&GuestCommonInfo::set_CheckOut, this, value);
  checkOut = value;
}

bool GuestCommonInfo::CheckOutBoolValue() const {
  HOOK(&GuestCommonInfo::CheckOutBoolValue, this);
  return checkOut != 0;
}

std::string GuestCommonInfo::GuestPath() const {
  HOOK(&GuestCommonInfo::GuestPath, this);
  return Row().GuestPath;
}

std::string GuestCommonInfo::GuestName() const {
  HOOK(&GuestCommonInfo::GuestName, this);
  return Row().GuestName;
}

std::string GuestCommonInfo::VehiclesPath() const {
  HOOK(&GuestCommonInfo::VehiclesPath, this);
  return Row().VehiclesPath;
}

std::string GuestCommonInfo::VehiclesName() const {
  HOOK(&GuestCommonInfo::VehiclesName, this);
  return Row().VehiclesName;
}

bool GuestCommonInfo::Vehicles() const {
  HOOK(&GuestCommonInfo::Vehicles, this);
  return Row().Vehicles != 0;
}

GuestBehaviorMode GuestCommonInfo::GuestMode() const {
  HOOK(&GuestCommonInfo::GuestMode, this);
  const int mode = Row().GusetBehaviorMode;
  return mode >= 1 && mode <= 3 ? GuestBehaviorMode(mode) : GuestBehaviorMode::None;
}

int GuestCommonInfo::BornTime() const {
  HOOK(&GuestCommonInfo::BornTime, this);
  return Row().BornTime + guestCheckPointOfTime;
}

int GuestCommonInfo::GoSleepTime() const {
  HOOK(&GuestCommonInfo::GoSleepTime, this);
  return GuestMode() == GuestBehaviorMode::Line ? BornTime() : Row().GoSleepTime + guestCheckPointOfTime;
}

int GuestCommonInfo::LeaveRoomTime() const {
  HOOK(&GuestCommonInfo::LeaveRoomTime, this);
  return Row().LeaveRoomTime;
}

int GuestCommonInfo::LeaveMotelTime() const {
  HOOK(&GuestCommonInfo::LeaveMotelTime, this);
  return GuestMode() == GuestBehaviorMode::Line ? LeaveRoomTime() : Row().LeaveMotelTime;
}

CarState GuestCommonInfo::GetCarState() const {
  HOOK(&GuestCommonInfo::GetCarState, this);
  if (checkOut == 1) return CarState::Arrived;
  if (checkOut == 0) return BornTime() < getNetDataTime ? CarState::Arrived : CarState::IsComing;
  Log::Warning("CheckOut参赛不正确");
  return CarState::None;
}

TYPES(GuestCommonInfo, GuestBehaviorMode, CarState);
LIVE_FIELDS(GuestCommonInfo, guestFixData);

}  // namespace game
