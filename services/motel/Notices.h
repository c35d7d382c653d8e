// Lines of the player's log. The game words each in his language, from the pattern of its kind and the numbers that go
// with that kind: game/account/log/NoticeText.cpp says which.
#pragma once

#include "game/data/tables/rows/Account.h"
#include "services/motel/Player.h"

namespace services {

using Notice = game::MessageCenterID;

// Pops up as well, unless he has just done it himself and sees the result.
enum class Shown { InTheLog, AtOnce };

void Notify(Player& player, Notice kind, json::array numbers = {}, Shown shown = Shown::AtOnce);

// The table's id of that hero, or 0.
int HeroNumber(const Player& player, const std::string& heroGUID);

}  // namespace services
