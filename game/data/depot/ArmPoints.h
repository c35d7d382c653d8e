// How good an arm is, in points.
#pragma once

#include "game/data/depot/ArmInfo.h"
#include "game/data/tables/rows/Arms.h"

namespace game {

// PointsOf measures an arm against the best one of its family, which has 100 points if its abilities are rolled full.
// It is 0 if there is no best one.
int PointsOf(const ArmData& arm, const ArmCommonFix& row);

}  // namespace game
