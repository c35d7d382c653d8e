// What a building can do better at its next level, in the words of its row and with the tables' own figures.
#pragma once

#include <string>

#include "game/data/tables/rows/Buildings.h"

namespace game {

struct BuildingNet;

// The row's text has {0} where the present figure stands, and {1} where that of the next level does. They count the
// building's own strength, if it is given.
std::string WhatRisingBrings(const BuildingLvFix& level, const BuildingNet* building = nullptr);

// In percent of the usual one, at a building of this level; 0 if the table lacks it.
int PaceOfHiredWork(int buildingLevel);

}  // namespace game
