// Stored accounts are outside input: the tables and the features may have changed since they were written.
#pragma once

#include "services/motel/Player.h"

namespace services {

// Gives every account the states that it lacks, and mends or sets aside what no longer fits. Before anything is set
// aside, a copy of the file is kept and a warning says what and whose.
void MendAccounts(AccountStore& accounts, const Design& design);

// Runs the first step of every feature whose state the account does not have. False if it has them all.
bool AddMissingStates(Player& player);

}  // namespace services
