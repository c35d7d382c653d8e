// Day and night. A phase counts down and is then held until the client starts the next one; if it does not, the next
// one begins by itself after the wait in DayRules.
#pragma once

#include "services/motel/Player.h"

namespace services {

// What the heroes get at nightfall; the numbers are those of the request.
enum class Supper { WhatThereIs, Bought, Food, Nothing };

void BeginDay(Player& player, int dayCount);
Code BeginNight(Player& player, Supper supper);
void HoldPhase(Player& player);
void AdvanceDay(Player& player, int seconds);

// "day" and "needFood". `changed` says that the phase has just begun.
json::object DayMessage(const Player& player, bool changed = false);

}  // namespace services
