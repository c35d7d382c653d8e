// Outings, with the results of a player who is neither a beginner nor a champion.
#pragma once

#include "tests/services/campaign/Household.h"

namespace services {

// Traveller returns the free hero with the least radiation, or null if no hero is free.
const Hero* Traveller(Household& home);
// GoOut sends one hero out for part of the day. The kind of outing changes from day to day, and with what the motel can
// afford.
void GoOut(Household& home);

}  // namespace services
