// What a player builds and raises, always with the next level of the tower in mind.
#pragma once

#include "tests/services/campaign/Household.h"

namespace services {

void BuildOn(Household& home);
std::string WhatTheTowerLacks(Household& home);

}  // namespace services
