// The chores of a diligent player at home.
#pragma once

#include "tests/services/campaign/Household.h"

namespace services {

// TakeAllowances takes what is free: the day's reward, the petrol, and if necessary a little credit and relief.
void TakeAllowances(Household& home);
// LookAfterAll goes round the motel and sees to everything that is ready, broken, empty or idle. Another round follows
// if something was built, or a goal reached.
void LookAfterAll(Household& home);
// ComeThroughTheNight plays the supper, the fight at the door (or sleep), and the beginning of the next morning.
void ComeThroughTheNight(Household& home, bool asleep = false);
// SpendADay does all of this, with as many outings as `outings` says.
void SpendADay(Household& home, int outings);

}  // namespace services
