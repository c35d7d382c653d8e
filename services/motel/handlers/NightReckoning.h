// What a night costs when nobody watches it: the one that is slept through, and the one that is left in the middle.
#pragma once

#include "game/data/rules/NightRules.h"
#include "services/motel/Player.h"

namespace services {

using game::rules::NightCosts;

NightCosts ReckonNight(const Player& player);
NightCosts ReckonNight(const Player& player, int fuel);  // as if he had so much

}  // namespace services
