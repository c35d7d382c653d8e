// How often a day the places on the radar's board can be visited, and what is saved by going to the end of one.
#pragma once

#include "game/data/rules/Refusal.h"
#include "game/data/tables/rows/Expeditions.h"

namespace game::rules {

inline Refusal MayVisit(const MarchMissionFix& mission, int visitsToday) {
  const bool isDone = mission.ticketNum > 0 && visitsToday >= mission.ticketNum;
  return isDone ? Refusal::PlaceIsDoneForToday : Refusal::None;
}

// Of the fuel that the boat to the island takes: from the last island it is not far home.
inline int SavedAtTheExit(const MarchMissionFix& island) {
  return island.CastValue / 2;
}

}  // namespace game::rules
