// How good an arm is, in points.
#pragma once

#include "game/data/depot/ArmInfo.h"
#include "game/data/tables/rows/Arms.h"

namespace game {

// Measured against the best of its family, which has 100 if its abilities are rolled full; 0 without such a one.
int PointsOf(const ArmData& arm, const ArmCommonFix& row);

}  // namespace game
