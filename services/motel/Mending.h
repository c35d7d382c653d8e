// These functions repair stored accounts when the services start: the tables and the features may have changed since
// the accounts were written.
#pragma once

#include "services/motel/Player.h"

namespace services {

// MendAccounts gives every account the states that it lacks, and repairs or sets aside what no longer fits. Before
// anything is set aside, a copy of the file is kept, and a warning says what is set aside and from whose account.
void MendAccounts(AccountStore& accounts, const Design& design);

// AddMissingStates runs the first step of every feature whose state the account does not have. False if it has them
// all.
bool AddMissingStates(Player& player);

}  // namespace services
