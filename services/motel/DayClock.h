// Day and night. A phase counts down while the player is here, and is then held until his game begins the next one.
#pragma once

#include "services/motel/Hunger.h"

namespace services {

inline constexpr const char* kStartDayRoute = "logic.nightHandler.startDay";

bool IsNight(const Player& player);

// Any day but the first also renews the allowances, and runs every feature's morning step.
void BeginDay(Player& player, int dayCount);
Code BeginNight(Player& player, Supper supper);
// Ends the phase's countdown, and reports dusk or dawn.
void HoldPhase(Player& player);
void AdvanceDay(Player& player, int seconds);
// It is day, and dusk is getting nearer.
bool DayIsPassing(const Player& player);

// As long as the night is not put off.
int SecondsToMorning(const Player& player);

// "day" and "needFood". `changed` says that the phase has just begun.
json::object DayMessage(const Player& player, bool changed = false);

}  // namespace services
