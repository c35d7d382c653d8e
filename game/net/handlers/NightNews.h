// NightNews are the messages by which the replies about day and night reach the motel and its scripts.
#pragma once

#include "game/framework/MessageIds.h"

namespace game {

// DayRanOut: the day is over. Reported: the result of a night that was fought or skipped is there. Missed: the result
// of a night that the player left is there.
MESSAGE_GROUP(NightNews, 40740, 40744, DayRanOut, Reported, Missed)

}  // namespace game
