// The clock of day and night. A phase counts down while the player is online, and then waits until the game begins the
// next one.
#pragma once

#include "services/motel/Hunger.h"

namespace services {

inline constexpr const char* kStartDayRoute = "logic.nightHandler.startDay";

bool IsNight(const Player& player);

// BeginDay, except for the first day, also renews the allowances and runs every feature's morning step.
void BeginDay(Player& player, int dayCount);
Code BeginNight(Player& player, Supper supper);
// HoldPhase ends the phase's countdown, and reports dusk or dawn.
void HoldPhase(Player& player);
void AdvanceDay(Player& player, int seconds);
// DayIsPassing is true by day, while dusk is getting nearer.
bool DayIsPassing(const Player& player);

// SecondsToMorning assumes that the night begins without delay.
int SecondsToMorning(const Player& player);

// DayMessage has the keys "day" and "needFood". `changed` says that the phase has just begun.
json::object DayMessage(const Player& player, bool changed = false);

}  // namespace services
