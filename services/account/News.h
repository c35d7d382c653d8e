// What is told until a game has shown it: what an outing has brought home or cost, how a night went, and the morning's
// meeting. For each, the game sends one receipt.
#pragma once

#include "services/motel/Player.h"

namespace services {

// Pushes it under that name, with a "guid" for the receipt. Until that comes it is in every login burst, as "isLate".
void TellUntilShown(Player& player, const std::string& name, json::object body);
// Of some news only the latest matters.
void ForgetUntold(Player& player, const std::string& name);

}  // namespace services
