// A local match is played on this device alone: the island, the lessons and the samples.
#pragma once

#include <limits>

#include "engine/core/Random.h"
#include "game/data/Model.h"
#include "game/data/outings/RelayInfo.h"

namespace game {

// PrepareLocalMatch gives the match record a new seed and the number of participants. The battle decides who they are.
inline void PrepareLocalMatch(int participants) {
  RelayInfo& match = model::Relay();
  match.Initialize();
  match.randomSeed = Random::Range(0, std::numeric_limits<int>::max());
  match.maxRoleNum = match.currRoleNum = participants;
}

// SetMatchClocks sets the clocks and the batteries as a match in that place begins, on this device or on the relay.
void SetMatchClocks(RelayInfo& match, GameSceneID place);

// PrepareSampleMatch lets the player try a place out against robots. With 0 `roles`, there are as many as the place's
// sample has.
void PrepareSampleMatch(GameSceneID place, int roles = 0);

}  // namespace game
