// What a diligent player does at home.
#pragma once

#include "tests/services/campaign/Household.h"

namespace services {

// What is free: the day's reward, the petrol, and in need a little credit and relief.
void TakeAllowances(Household& home);
// A round through the motel: whatever is ready, broken, empty or idle. Another follows as long as something
// was built, or a goal reached.
void LookAfterAll(Household& home);
// Supper, the fight at the door unless they sleep through it, and the next morning.
void ComeThroughTheNight(Household& home, bool asleep = false);
// All of this: nothing at home is left undone, and somebody may go out, once or more often.
void SpendADay(Household& home, int outings);

}  // namespace services
