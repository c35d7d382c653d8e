// What a building can do better at its next level, in the words of its table row and with the tables' own figures.
#pragma once

#include <string>

#include "game/data/tables/rows/Buildings.h"

namespace game {

struct BuildingNet;

// In the row's text, {0} stands for the present level's figure and {1} for the next level's. If `building` is given,
// both figures include its strengthening.
std::string WhatRisingBrings(const BuildingLvFix& level, const BuildingNet* building = nullptr);

// The pace of hired work at a building of this level, in percent of the usual pace; 0 if the table lacks the level.
int PaceOfHiredWork(int buildingLevel);

}  // namespace game
