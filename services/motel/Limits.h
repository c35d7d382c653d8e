// Limits are waits, as after a pill or a call for relief. A feature only starts them and asks for them; the push in the
// login burst and the one at their end are made here.
#pragma once

#include "game/data/heroes/HeroEatPillTimeLimitNet.h"
#include "services/motel/Player.h"

namespace services {

using game::LimitType;
using Limit = game::HeroEatPillTimeLimitNet;

// StartLimit takes heroGUID, limitSubType, limitSubID and limitCount from `details`. It returns what the game reads
// under "limit".
Limit StartLimit(Player& player, LimitType type, int seconds, Limit details = {});
// LimitsOf returns the running limits of that hero or, without `heroGUID`, the player's own.
std::vector<Limit> LimitsOf(const Player& player, LimitType type, const std::string& heroGUID = "");

}  // namespace services
