// One player's row of the leaderboard.
#pragma once

#include "engine/core/Type.h"

namespace game {

struct RankNet {
  int rank = 0;
  std::string userID{}, nickname{};
  int gameCount = 0, winCount = 0;
  float avgScore = 0, avgKill = 0, propBuild = 0, dayCount = 0, reputation = 0;
  FIELDS(RankNet, rank, userID, nickname, gameCount, winCount, avgScore, avgKill, propBuild, dayCount, reputation)
};

}  // namespace game
