// Time limits: the waits after a pill, a call for relief and the like. Their place in the login burst and the push at
// their end are seen to here; a feature only starts them and asks for them.
#pragma once

#include "game/data/heroes/HeroEatPillTimeLimitNet.h"
#include "services/motel/Player.h"

namespace services {

using game::LimitType;
using Limit = game::HeroEatPillTimeLimitNet;

// `details` may give heroGUID, limitSubType, limitSubID and limitCount. The result is what the game reads under
// "limit".
Limit StartLimit(Player& player, LimitType type, int seconds, Limit details = {});
// The running ones of that hero, or without one the player's own.
std::vector<Limit> LimitsOf(const Player& player, LimitType type, const std::string& heroGUID = "");

}  // namespace services
