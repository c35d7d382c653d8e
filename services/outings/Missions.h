// The missions on the board: which are open, and how often each has been done today.
#pragma once

#include "game/data/tables/rows/Outings.h"
#include "services/motel/Player.h"

namespace services {

// CheckMission refuses a mission if the tower is too low for it or if it was done too often today. `underWay` is the
// number of outings to it that have not been counted yet.
Code CheckMission(const Player& player, const game::MarchMissionFix& mission, int underWay = 0);
// CountMission also tells the client the new number.
void CountMission(Player& player, int missionID);

}  // namespace services
