// What the day's and the night's replies tell the motel and its scripts.
#pragma once

#include "game/framework/MessageIds.h"

namespace game {

// Reported: the result of a night that was fought or skipped. Missed: that of a night which the player left.
MESSAGE_GROUP(NightNews, 40740, 40744, DayRanOut, Reported, Missed)

}  // namespace game
