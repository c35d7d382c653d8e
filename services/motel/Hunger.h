// Meals and hope. Hope is 1 while the survivors are fed, and 0 from a supper gone without, or from the end of the
// hunger clock, until their next meal.
#pragma once

#include "services/motel/Player.h"

namespace services {

// What the heroes get at nightfall; the numbers are those of the request.
enum class Supper { WhatThereIs, Bought, Food, Nothing };

// Once a day: whoever has had this evening's is not charged again.
Code ServeSupper(Player& player, Supper supper);

// None once they have had this evening's.
int FoodForSupper(const Player& player);

}  // namespace services
