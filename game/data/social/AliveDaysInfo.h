// AliveDaysInfo says which of the rewards for days survived the player has claimed.
#pragma once

#include "game/Common.h"

namespace game {

struct AliveDayNet {
  int day = 0;
  int award = 0;  // 1: claimed
  FIELDS(AliveDayNet, day, award)
};

class AliveDaysInfo : public Hookable {
 public:
  void UpdateDays(int day, bool claimed) {
    HOOK_INLINE(&AliveDaysInfo::UpdateDays, this, day, claimed);
    daysReceiveDic.Set(day, claimed);
  }

  Dictionary<int, bool> daysReceiveDic;

  FIELDS(AliveDaysInfo, daysReceiveDic)
};

}  // namespace game
