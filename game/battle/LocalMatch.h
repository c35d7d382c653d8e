// A match that is played on this device alone: the island run, the lessons and the samples.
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

// Sets the clocks and the batteries as a match on that place begins, here or on the relay.
void SetMatchClocks(RelayInfo& match, GameSceneID place);

// The player against robots, for trying a place out. With 0 roles, as many as the place's sample has.
void PrepareSampleMatch(GameSceneID place, int roles = 0);

}  // namespace game
