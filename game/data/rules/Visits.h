// How often a day the places on the radar's board can be visited.
#pragma once

#include "game/data/rules/Refusal.h"
#include "game/data/tables/rows/Expeditions.h"

namespace game::rules {

inline Refusal MayVisit(const MarchMissionFix& mission, int visitsToday) {
  const bool isDone = mission.ticketNum > 0 && visitsToday >= mission.ticketNum;
  return isDone ? Refusal::PlaceIsDoneForToday : Refusal::None;
}

}  // namespace game::rules
