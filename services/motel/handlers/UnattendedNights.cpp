// Stands in for a player whose game cannot begin a night or a day: after a short hold, it does so for him. The game
// has no windows for that yet. With them this file goes, and the clock is held for as long as the player likes.
#include "services/motel/DayClock.h"
#include "services/motel/Feature.h"

namespace services {
namespace {

constexpr int kHoldSeconds = 5;

void BeginNextPhase(Player& player, const Timer&) {
  if (!player.account.day.pause) return;
  if (IsNight(player))
    BeginDay(player, player.account.day.dayCount + 1);
  else
    BeginNight(player, Supper::WhatThereIs);
  player.Push("OnUpdateDay", DayMessage(player, true));
}

constexpr TimerKind kHold{.name = "UnattendedHold", .ends = BeginNextPhase};

void StandInIfHeld(Player& player, const Happening&) {
  if (player.account.day.pause && !FindTimer(player, kHold)) StartTimer(player, kHold, kHoldSeconds);
}

}  // namespace

FEATURE(UnattendedNights) {
  feature.Runs(kHold);
  for (const char* what : {happened::kDusk, happened::kDawn, happened::kCameBack}) feature.Hears(what, StandInIfHeld);
}

}  // namespace services
