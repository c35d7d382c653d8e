// A match that is played on this device alone: the island run and the lessons.
#pragma once

#include <limits>

#include "engine/core/Random.h"
#include "game/data/Model.h"
#include "game/data/expeditions/RelayInfo.h"

namespace game {

// Gives the match record a new seed and the number of its participants. Who they are is up to the battle.
inline void PrepareLocalMatch(int participants) {
  RelayInfo& match = model::Relay();
  match.Initialize();
  match.randomSeed = Random::Range(0, std::numeric_limits<int>::max());
  match.maxRoleNum = match.currRoleNum = participants;
}

}  // namespace game
