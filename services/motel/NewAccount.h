// What a new player starts with, from content/Services/NewAccount.json.
#pragma once

#include "services/motel/Player.h"

namespace services {

// Whether a typed name will do for an account or as a nickname.
Code CheckName(const Design& design, const std::string& name);

Account NewAccount(const Design& design, const AccountStore& everyone, const std::string& name);

// At its first level, unhurt and finished; not yet in the account.
Building NewBuilding(Player& player, const game::BuildingFix& type);

}  // namespace services
