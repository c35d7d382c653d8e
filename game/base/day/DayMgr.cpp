// DayMgr announces the phase on every update of the day, but sends orders to the heroes only when the phase has
// changed.
#include "game/base/day/DayMgr.h"

#include "game/base/heroes/NpcMgr.h"
#include "game/data/Model.h"
#include "game/data/player/PlayerInfo.h"

namespace game {

void DayMgr::Initial() {
  HOOK(&DayMgr::Initial, this);
}

void DayMgr::OnUpdateDay() {
  PlayerInfo& player = model::Player();
  const bool isNight = player.dayType == DayType::Night;
  if (!isNight && player.dayType != DayType::Day) return;
  if (auto* heroes = Owner().Get<NpcMgr>(); heroes && std::exchange(player.isChangeDay, false))
    isNight ? heroes->NpcToSleep() : heroes->NpcToBorn();
  SendMsgEasy(isNight ? DayEvent::ToNight : DayEvent::ToDay);
}

TYPES(DayMgr);

}  // namespace game
