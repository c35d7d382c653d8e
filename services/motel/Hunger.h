// Meals and hope. Hope is 1 while the heroes are fed. It falls to 0 when a supper is missed or the hunger clock has run
// out, and returns with their next meal.
#pragma once

#include "services/motel/Player.h"

namespace services {

// Supper is what the heroes get at nightfall; the numbers are those of the request.
enum class Supper { WhatThereIs, Bought, Food, Nothing };

// ServeSupper takes payment once a day: a second call on the same day costs nothing.
Code ServeSupper(Player& player, Supper supper);

// FoodForSupper is 0 once this evening's supper has been served.
int FoodForSupper(const Player& player);

}  // namespace services
