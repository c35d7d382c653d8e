// The guest manager's pools of slots, rooms and places to stand. The place that was given back last is handed out next.
#include "game/base/guests/GuestManager.h"

namespace game {
namespace {

// The answer can change while a bay lies in the pool or belongs to a guest, so it is asked again
// at each use and not stored.
bool IsOpen(const std::shared_ptr<ParkingInfo>& bay) {
  return GuestCarUnit::IsBayOpen(bay->parkPoint);
}

}  // namespace

void GuestManager::InitialStackData() {
  HOOK(&GuestManager::InitialStackData, this);
  const GuestFixedPoint& at = GuestFixedPoint::Current();
  // The lists are read from the back: P_Room4 is handed out first, then 3, 2, 1, and after those 5
  // up to 12. The places to stand follow the same order.
  roomPointStack = {at.P_Room12, at.P_Room11, at.P_Room10, at.P_Room9, at.P_Room8, at.P_Room7,
                    at.P_Room6,  at.P_Room5,  at.P_Room1,  at.P_Room2, at.P_Room3, at.P_Room4};
  stopPointStack = {at.P_Stop12, at.P_Stop11, at.P_Stop10, at.P_Stop9, at.P_Stop8, at.P_Stop7,
                    at.P_Stop6,  at.P_Stop5,  at.P_Stop1,  at.P_Stop2, at.P_Stop3, at.P_Stop4};
  // Slots are added one by one below, so both pools are emptied first. Otherwise a second call
  // would list each slot twice.
  parkingInfoStack = outParkingInfoStack = {};
  // One setting decides both the direction and the pool. Bays face N and go to parkingInfoStack,
  // other slots face E and go to outParkingInfoStack.
  const ParkDirection facing = at.slotsAreBays ? ParkDirection::N : ParkDirection::E;
  for (const Vec3 slot : at.Slots()) ReleaseParkingInfo(std::make_shared<ParkingInfo>(slot, facing), at.slotsAreBays);
}

void GuestManager::PushStackData(std::vector<Vec3>& stack, const std::vector<Vec3>& places) {
  using Form = void(std::vector<Vec3>&, const std::vector<Vec3>&);
  HOOK(script::overload<Form>(&GuestManager::PushStackData), this, stack, places);
  // The last of the new places ends up on top. The two vectors must be different ones, since a
  // vector cannot insert a range of its own elements.
  stack.insert(stack.end(), places.begin(), places.end());
}

void GuestManager::PushStackData(Slots& stack, const Slots& places) {
  HOOK(script::overload<void(Slots&, const Slots&)>(&GuestManager::PushStackData), this, stack, places);
  stack.insert(stack.end(), places.begin(), places.end());
}

// Looks for an open bay first and falls back on the outer slots. The caller has to keep inThePark
// together with the slot, because ReleaseParkingInfo needs it to find the right pool.
bool GuestManager::GetParkingInfo(std::shared_ptr<ParkingInfo>& slot, bool& inThePark) {
  using Form = bool(std::shared_ptr<ParkingInfo>&, bool&);
  HOOK(script::overload<Form>(&GuestManager::GetParkingInfo), this, slot, inThePark);
  // The search runs from the top down and leaves closed bays where they are, so they can be handed
  // out once they open.
  const auto open = std::ranges::find_if(parkingInfoStack.rbegin(), parkingInfoStack.rend(), &IsOpen);
  inThePark = open != parkingInfoStack.rend();
  if (inThePark) {
    slot = *open;
    // The base of a reverse iterator is one element further on. With bays a, b, c and c closed,
    // the search stops at b, base() points to c, and the element before that is b.
    parkingInfoStack.erase(std::prev(open.base()));
  }
  return inThePark || PopPlace(outParkingInfoStack, slot);
}

bool GuestManager::GetParkingInfo(Vec3& point, ParkDirection& direction, bool& inThePark) {
  using Form = bool(Vec3&, ParkDirection&, bool&);
  HOOK(script::overload<Form>(&GuestManager::GetParkingInfo), this, point, direction, inThePark);
  std::shared_ptr<ParkingInfo> slot;
  // On failure point and direction keep their old values, and inThePark is false.
  if (!GetParkingInfo(slot, inThePark)) return false;
  point = slot->ParkPoint();
  direction = slot->ParkOrientation();
  return true;
}

void GuestManager::ReleaseParkingInfo(std::shared_ptr<ParkingInfo> slot, bool inThePark) {
  HOOK(&GuestManager::ReleaseParkingInfo, this, slot, inThePark);
  // A guest without a slot passes null, which is ignored.
  if (slot) (inThePark ? parkingInfoStack : outParkingInfoStack).push_back(std::move(slot));
}

// Takes a bay away from a guest if it has closed since. The bay goes back to its pool, where
// GetParkingInfo skips it, and the empty parkingInfo shows that the guest needs another slot.
void GuestManager::GiveUpClosedBay(GuestCommonInfo& guest) {
  if (guest.parkingInfo && guest.inThePark && !IsOpen(guest.parkingInfo))
    ReleaseParkingInfo(std::exchange(guest.parkingInfo, nullptr), true);
}

bool GuestManager::GetRoomPoint(Vec3& point) {
  HOOK(&GuestManager::GetRoomPoint, this, point);
  return PopPlace(roomPointStack, point);
}

bool GuestManager::GetStopPoint(Vec3& point) {
  HOOK(&GuestManager::GetStopPoint, this, point);
  return PopPlace(stopPointStack, point);
}

void GuestManager::ReleaseRoomPoint(Vec3 point) {
  HOOK(&GuestManager::ReleaseRoomPoint, this, point);
  // A zero vector stands for having no place and must not enter the pool. For the same reason no
  // real room may lie at the origin.
  if (point != Vec3{}) roomPointStack.push_back(point);
}

void GuestManager::ReleaseStopPoint(Vec3 point) {
  HOOK(&GuestManager::ReleaseStopPoint, this, point);
  if (point != Vec3{}) stopPointStack.push_back(point);
}

// The guest's record forgets its places, so that none of them is given back twice.
void GuestManager::ReleaseAllPoint(const std::string& guid) {
  HOOK(&GuestManager::ReleaseAllPoint, this, guid);
  const Record guest = guestInfo.Get(guid);
  if (!guest) return;
  ReleaseStopPoint(std::exchange(guest->stopPoint, {}));
  ReleaseRoomPoint(std::exchange(guest->roomPoint, {}));
  // inThePark keeps its value after the slot is gone. It has a meaning only while parkingInfo is
  // set.
  ReleaseParkingInfo(std::exchange(guest->parkingInfo, nullptr), guest->inThePark);
}

// There is no pool of slots as bare points. GetParkPoint and ReleaseParkPoint do nothing unless scripts replace them.
bool GuestManager::GetParkPoint(Vec3& point, bool& inThePark) {
  HOOK(&GuestManager::GetParkPoint, this, point, inThePark);
  // The assignment clears the caller's flag and is also the result.
  return inThePark = false;
}

void GuestManager::ReleaseParkPoint(Vec3 point, bool inThePark) {
  HOOK(&GuestManager::ReleaseParkPoint, this, point, inThePark);
}

}  // namespace game
