// What a night costs when nobody watches it: the one that is slept through, and the one that is left in the middle.
#pragma once

#include "services/motel/Player.h"

namespace services {

struct NightCosts {
  int fuel = 0;
  int doorDamage = 0, towerDamage = 0;  // hit points
};

NightCosts ReckonNight(const Player& player);

}  // namespace services
