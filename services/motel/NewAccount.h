// What a new player starts with, from content/Services/NewAccount.json.
#pragma once

#include "game/data/tables/rows/Buildings.h"
#include "services/motel/Player.h"

namespace services {

// CheckName says whether a typed name will do for an account or as a nickname.
Code CheckName(const Design& design, const std::string& name);

// FoundMotel fills an empty account from a file of content/Services, and gives it every feature's first state.
void FoundMotel(Player& player, const std::string& fileName);

// NewBuilding returns a building at its first level, unhurt and finished; it does not put it into the account.
Building NewBuilding(Player& player, const game::BuildingFix& type);

}  // namespace services
