// What a player builds and raises, always with the next level of the tower in mind.
#pragma once

#include "tests/services/campaign/Household.h"

namespace services {

// One thing, if there is any. False if not.
bool BuildOn(Household& home);
std::string WhatTheTowerLacks(Household& home);

}  // namespace services
