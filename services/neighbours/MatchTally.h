// MatchTally counts how a player has fared in all matches, for the leaderboard and the player's profile.
#pragma once

#include "services/motel/Player.h"

namespace services {

struct MatchTally {
  int games = 0, cameBack = 0, kills = 0;
  int64_t score = 0;
  FIELDS(MatchTally, games, cameBack, kills, score)
};

void CountMatch(Player& player, bool cameBack, int kills, int score);

}  // namespace services
