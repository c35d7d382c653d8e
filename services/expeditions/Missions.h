// The missions of the radar's board: which are open, and how often each has been done today.
#pragma once

#include "game/data/tables/rows/Expeditions.h"
#include "services/motel/Player.h"

namespace services {

// As the game reads it under "missionCount".
struct MissionCount {
  int missionID = 0, used = 0;
  FIELDS(MissionCount, missionID, used)
};

// Ok if the tower is high enough for it, and it has not been done too often today.
Code CheckMission(const Player& player, const game::MarchMissionFix& mission);
// Also tells the game.
MissionCount CountMission(Player& player, int missionID);

}  // namespace services
