// News that is repeated until a game has shown it: what an outing brought home or cost, how a night went, and the
// morning's meeting. The game sends one receipt for each.
#pragma once

#include "services/motel/Player.h"

namespace services {

// TellUntilShown pushes `body` under that name, with a "guid" for the receipt. Until the receipt comes, each login
// burst repeats it, marked "isLate".
void TellUntilShown(Player& player, const std::string& name, json::object body);
// ForgetUntold drops the unshown news of that name, for news of which only the latest matters.
void ForgetUntold(Player& player, const std::string& name);

}  // namespace services
