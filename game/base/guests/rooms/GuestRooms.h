// The motel's rooms as the room list knows them: which of them are open, which guest sleeps there, and what that guest
// will pay.
#pragma once

#include "game/Common.h"
#include "game/framework/Face.h"

namespace game {

enum class GuestRoomState { NonLock, Free, Useing };  // NonLock: the signal tower is too low for the room
ENUM(GuestRoomState, NonLock, Free, Useing)

struct GuestRoomItemInfo : Hookable {
  int roomId = 0, unlockLv = 0;
  GuestRoomState roomState = GuestRoomState::NonLock;
  int guestID = 0, enterTime = 0, exitTime = 0;
  FIELDS(GuestRoomItemInfo, roomId, roomState, unlockLv, guestID, enterTime, exitTime)

  // Both depend on the current durability of the defence door.
  int SafetyGrade() const;
  int RoomRevenue() const;
  void SetGuestInfo(int guest);

 private:
  int GetSafetyGrade() const;
  int GetRevenue() const;
};

class GuestDetailedInfos_Model : public IModel {
 public:
  int signalTowerMaxLv = 2405, initRoomID = 101;
  Dictionary<int, GuestRoomItemInfo> roomsList;
  FIELDS(GuestDetailedInfos_Model, signalTowerMaxLv, roomsList, initRoomID)

  int MaxRoomNum() const;
  int CurLvRoomNum() const;
  int GetRoomNumWithLv(int lv) const;
  void UpdateRoom();

  void OnRegister() override;

 private:
  void InitialData();
  void InitRoomInfo();
  void ClearUpdatRoomState();
};

}  // namespace game
