/*
 * Builds the list of rooms from the signal tower's level table and hands the rooms to the guests
 * who have not checked out. The list is made once, when the model is registered; UpdateRoom then
 * resets the room states and deals the rooms out again in the order of guestInfos. Fees are not
 * stored but worked out on each request from the guest's row and the defence door's durability.
 */
#include "game/base/guests/rooms/GuestRooms.h"

#include "game/data/Model.h"
#include "game/data/buildings/BuildingsInfo.h"
#include "game/data/player/PlayerInfo.h"
#include "game/data/rules/GuestRules.h"
#include "game/data/tables/StaticData.h"
#include "game/data/tables/rows/Buildings.h"

namespace game {
namespace {

// A tower level's table ID is 2400 plus the level: level 3 is 2403, and level 5 is 2405, the same
// as signalTowerMaxLv.
constexpr int kTowerLevelZero = 2400, kHighestTowerLevel = 5, kSecondsAnHour = 3600;

// An ID without a row counts as no rooms.
int RoomsAt(int towerLevelID) {
  const auto level = StaticData::Current().AllStaticFix<BuildingLvSpecialFix>().Get(towerLevelID);
  return level ? level->RoomCount : 0;
}

}  // namespace

int GuestRoomItemInfo::SafetyGrade() const {
  HOOK(&GuestRoomItemInfo::SafetyGrade, this);
  return GetSafetyGrade();
}

int GuestRoomItemInfo::GetSafetyGrade() const {
  HOOK(&GuestRoomItemInfo::GetSafetyGrade, this);
  return rules::SafetyGrade(StaticData::Current().AllStaticFix<GuestFeeFix>(),
                            model::Buildings().GetDefenceDoorHpPercentage());
}

int GuestRoomItemInfo::RoomRevenue() const {
  HOOK(&GuestRoomItemInfo::RoomRevenue, this);
  return GetRevenue();
}

// The result is 0 if either the guest or the safety grade has no row in the tables.
int GuestRoomItemInfo::GetRevenue() const {
  HOOK(&GuestRoomItemInfo::GetRevenue, this);
  const GuestFix* guest = StaticData::Current().StaticFix<GuestFix>(guestID);
  const GuestFeeFix* fee = StaticData::Current().StaticFix<GuestFeeFix>(SafetyGrade());
  return guest && fee ? rules::RoomFee(*guest, *fee) : 0;
}

// Only the state changes here; UpdateRoom writes guestID and the times itself.
void GuestRoomItemInfo::SetGuestInfo(int guest) {
  HOOK(&GuestRoomItemInfo::SetGuestInfo, this, guest);
  roomState = GuestRoomState::Useing;
}

void GuestDetailedInfos_Model::OnRegister() {
  HOOK_OVER(&GuestDetailedInfos_Model::OnRegister, IModel::OnRegister, this);
  InitialData();
}

void GuestDetailedInfos_Model::InitialData() {
  HOOK(&GuestDetailedInfos_Model::InitialData, this);
  InitRoomInfo();
}

int GuestDetailedInfos_Model::MaxRoomNum() const {
  HOOK(&GuestDetailedInfos_Model::MaxRoomNum, this);
  return RoomsAt(signalTowerMaxLv);
}

int GuestDetailedInfos_Model::CurLvRoomNum() const {
  HOOK(&GuestDetailedInfos_Model::CurLvRoomNum, this);
  const auto tower = model::Buildings().GetSignalTower();
  return tower ? RoomsAt(tower->buildingLvID) : 0;
}

int GuestDetailedInfos_Model::GetRoomNumWithLv(int lv) const {
  HOOK(&GuestDetailedInfos_Model::GetRoomNumWithLv, this, lv);
  return lv >= 0 && lv <= kHighestTowerLevel ? RoomsAt(kTowerLevelZero + lv) : 0;
}

void GuestDetailedInfos_Model::InitRoomInfo() {
  HOOK(&GuestDetailedInfos_Model::InitRoomInfo, this);
  roomsList.Clear();
  for (int i = 0, level = 1; i < MaxRoomNum(); ++i) {
    // If level 1 has 2 rooms and level 2 has 4, rooms 101 and 102 get unlockLv 1, and 103 and 104
    // get 2. The level rises at most once per room, so this relies on every further level adding
    // at least one room.
    if (i >= GetRoomNumWithLv(level)) ++level;
    roomsList.Add(initRoomID + i, {.roomId = initRoomID + i, .unlockLv = level});
  }
  ClearUpdatRoomState();
}

// ClearUpdatRoomState sets every room to free or locked. Locking matters too, because the model outlives a sign-in, and
// the player before may have had a higher signal tower.
void GuestDetailedInfos_Model::ClearUpdatRoomState() {
  HOOK(&GuestDetailedInfos_Model::ClearUpdatRoomState, this);
  // The difference is the room's index from zero: with 4 rooms open, 101 to 104 are free and 105
  // is locked.
  for (auto& [id, room] : roomsList)
    room.roomState = id - initRoomID < CurLvRoomNum() ? GuestRoomState::Free : GuestRoomState::NonLock;
}

void GuestDetailedInfos_Model::UpdateRoom() {
  HOOK(&GuestDetailedInfos_Model::UpdateRoom, this);
  // Without this, the rooms of guests who have left would stay taken. Only roomState is reset,
  // while guestID and the times keep their old values, so readers must look at roomState first.
  ClearUpdatRoomState();
  int id = initRoomID;
  for (const auto& [guid, guest] : model::Player().guestInfos) {
    const GuestFix* row = StaticData::Current().StaticFix<GuestFix>(guest->guestID);
    // Skipped guests use up no room number, so the taken rooms follow one another without gaps.
    if (guest->checkOut != 0 || !row) continue;
    GuestRoomItemInfo* room = roomsList.Find(id++);
    // Guests beyond the end of the list get no room.
    if (!room) return;
    const GuestFeeFix* fee = StaticData::Current().StaticFix<GuestFeeFix>(room->SafetyGrade());
    room->SetGuestInfo(guest->guestID);
    room->guestID = guest->guestID;
    room->enterTime = row->BornTime;
    // A guest born at 36000 with a fee row of 10 hours leaves at 72000. Without a fee row,
    // exitTime equals enterTime.
    room->exitTime = row->BornTime + (fee ? fee->hour : 0) * kSecondsAnHour;
  }
}

TYPES(GuestRoomState, GuestRoomItemInfo, GuestDetailedInfos_Model);

}  // namespace game
