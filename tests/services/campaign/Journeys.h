// Ways out of the motel, as they go for a player who is neither a beginner nor a champion.
#pragma once

#include "tests/services/campaign/Household.h"

namespace services {

// Whose turn it is to go out: the least irradiated of those who are free. Null if nobody is.
const Hero* Traveller(Household& home);
// One hero goes out for part of the day. Where to, changes from day to day and with what the motel can afford.
void GoOut(Household& home);

}  // namespace services
