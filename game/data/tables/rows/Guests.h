// Rows of the motel's guests and what they pay.
#pragma once

#include "game/data/tables/rows/StaticFix.h"

namespace game {

struct GuestFix : StaticFix {
  int GuestID = 0;
  std::string GuestPath{}, GuestName{};  // folder and name of the figure's template
  int Vehicles = 0;                      // 0: the guest comes on foot
  std::string VehiclesPath{}, VehiclesName{};
  int ExistenceDays = 0;
  int BornTime = 0, GoSleepTime = 0;          // seconds after the check-in hour
  int LeaveRoomTime = 0, LeaveMotelTime = 0;  // seconds of the next day
  int GusetBehaviorMode = 0;                  // 1 straight to the room, 2 wanders, 3 stands about
  int PayPb = 0, TalkID = 0;
  FIELDS(GuestFix, GuestID, GuestPath, GuestName, Vehicles, VehiclesPath, VehiclesName, ExistenceDays, BornTime,
         GoSleepTime, LeaveRoomTime, LeaveMotelTime, GusetBehaviorMode, PayPb, TalkID)

  int Index() const override { return GuestID; }
};

struct GuestFeeFix : StaticFix {
  int level = 0;  // the safety grade
  int hp = 0;     // the highest health of the defence door, in percent, that has this grade
  int hour = 0, rate = 0;
  FIELDS(GuestFeeFix, level, hp, hour, rate)

  int Index() const override { return level; }
};

}  // namespace game
