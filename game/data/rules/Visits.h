// How often a day the places on the radar's board can be visited, and what the exit of the last island saves.
#pragma once

#include "game/data/rules/Refusal.h"
#include "game/data/tables/rows/Outings.h"

namespace game::rules {

inline Refusal MayVisit(const MarchMissionFix& mission, int visitsToday) {
  const bool isDone = mission.ticketNum > 0 && visitsToday >= mission.ticketNum;
  return isDone ? Refusal::PlaceIsDoneForToday : Refusal::None;
}

// SavedAtTheExit returns how much of the boat's fuel is saved by leaving from the exit of the last island, which is not
// far from home.
inline int SavedAtTheExit(const MarchMissionFix& island) {
  return island.CastValue / 2;
}

}  // namespace game::rules
