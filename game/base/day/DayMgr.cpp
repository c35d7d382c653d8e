// DayMgr announces the phase on every update of the day, but sends orders to the heroes only when the phase has
// changed.
#include "game/base/day/DayMgr.h"

#include "game/base/heroes/NpcMgr.h"
#include "game/data/Model.h"
#include "game/data/buildings/NightResultInfo.h"
#include "game/data/player/PlayerInfo.h"
#include "game/data/tables/TxTExtensions.h"
#include "game/framework/ui/UIWindows.h"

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

void DayMgr::OnFrame() {
  NightResultInfo& night = model::NightResult();
  const int fees = std::exchange(night.guestFees, 0), fuel = std::exchange(night.towerFuel, 0);
  if (fees || fuel) Run(TellOfTheIncome(fees, fuel));
}

// TellOfTheIncome waits until the player has read the night's result, has left the morning's meeting, which opens a
// frame after the result closes, and has seen the day's banner.
Routine DayMgr::TellOfTheIncome(int guestFees, int towerFuel) {
  constexpr TxT kGuestsHavePaid{15010}, kTowerHasBrought{14016};
  constexpr float kBannerSeconds = 2;
  const auto isBusy = [] {
    return UIWindows::IsVisible(WindowID::NightDefenceResultPanel) ||
           UIWindows::IsVisible(WindowID::WorkSuggestMeeting);
  };
  for (int quietFrames = 0; quietFrames < 3; quietFrames = isBusy() ? 0 : quietFrames + 1) AWAIT(NextFrame());
  AWAIT(Seconds(kBannerSeconds));
  for (const auto& [words, amount] : {std::pair{kGuestsHavePaid, guestFees}, {kTowerHasBrought, towerFuel}})
    if (amount) SendMsgEasy(BuildMessageLog::ShowString, TxTExtensions::txt_f(words, amount));
}

TYPES(DayMgr);

}  // namespace game
