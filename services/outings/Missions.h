// The missions of the radar's board: which are open, and how often each has been done today.
#pragma once

#include "game/data/tables/rows/Outings.h"
#include "services/motel/Player.h"

namespace services {

// Ok if the tower is high enough for it, and it has not been done too often today. `underWay` will be counted later.
Code CheckMission(const Player& player, const game::MarchMissionFix& mission, int underWay = 0);
// Also tells the game.
void CountMission(Player& player, int missionID);

}  // namespace services
