// The player of a campaign builds and raises buildings, always with the next level of the tower in mind.
#pragma once

#include "tests/services/campaign/Household.h"

namespace services {

// BuildOn builds or raises one thing. False if there is none.
bool BuildOn(Household& home);
std::string WhatTheTowerLacks(Household& home);

}  // namespace services
