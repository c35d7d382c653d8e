// What a guest pays. The sounder the defence door, the higher the motel's safety grade; the grade sets the fee.
#pragma once

#include "game/data/tables/rows/Guests.h"
#include "game/data/tables/rows/Table.h"

namespace game::rules {

// SafetyGrade returns the first row, in the file's order, whose `hp` is at least `doorPercent`; otherwise the last row.
inline int SafetyGrade(const Table<GuestFeeFix>& fees, int doorPercent) {
  int grade = 1;
  for (const auto& [level, fee] : fees) {
    grade = level;
    if (fee->hp >= doorPercent) break;
  }
  return grade;
}

inline int RoomFee(const GuestFix& guest, const GuestFeeFix& fee) {
  return guest.PayPb * fee.rate * fee.hour;
}

// HealthPercent rounds up, so that only a fallen door has 0.
inline int HealthPercent(int hitPoints, int full) {
  return full > 0 ? static_cast<int>((hitPoints * int64_t{100} + full - 1) / full) : 0;
}

}  // namespace game::rules
