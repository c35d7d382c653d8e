// News that is repeated until a game has shown it: what an outing brought home or cost, how a night went, the morning's
// meeting, and what the services themselves have to tell. The game sends one receipt for each.
#pragma once

#include "services/motel/Player.h"

namespace services {

// TellUntilShown pushes `body` under that name, with a "guid" for the receipt. Until the receipt comes, each login
// burst repeats it, marked "isLate".
void TellUntilShown(Player& player, const std::string& name, json::object body);
// IsUntold says whether news of that name with these contents still waits for its receipt.
bool IsUntold(const Player& player, const std::string& name, const json::object& body);
// ForgetUntold drops the unshown news of that name, for news of which only the latest matters.
void ForgetUntold(Player& player, const std::string& name);

}  // namespace services
