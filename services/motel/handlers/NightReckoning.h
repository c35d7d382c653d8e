// ReckonNight works out what a night costs without a watch: one that is slept through, or left in the middle.
#pragma once

#include "game/data/rules/NightRules.h"
#include "services/motel/Player.h"

namespace services {

using game::rules::NightCosts;

NightCosts ReckonNight(const Player& player);
NightCosts ReckonNight(const Player& player, int fuel);  // as if there were so much fuel

}  // namespace services
