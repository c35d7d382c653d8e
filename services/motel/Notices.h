// Notices are the lines of the player's log. The game puts each into words in its own language, from the pattern of the
// notice's kind and the numbers that go with it: game/account/log/NoticeText.cpp says which.
#pragma once

#include "game/data/tables/rows/Account.h"
#include "services/motel/Player.h"

namespace services {

using Notice = game::MessageCenterID;

// AtOnce also pops the notice up. InTheLog is for what the player has just done, whose result is on the screen; the log
// has it once if it is repeated. InAWindow is for what the game tells in a window of its own.
enum class Shown { InTheLog, AtOnce, InAWindow };

void Notify(Player& player, Notice kind, json::array numbers = {}, Shown shown = Shown::AtOnce);

// HeroNumber returns the hero's id in the table, or 0.
int HeroNumber(const Player& player, const std::string& heroGUID);

}  // namespace services
