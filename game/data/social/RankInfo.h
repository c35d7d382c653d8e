// Rows of the leaderboard that scripts have gathered; the leaderboard's window asks the server each time instead.
#pragma once

#include "game/Common.h"

namespace game {

struct RankNet {
  int rank = 0;
  std::string userID{}, nickname{};
  int gameCount = 0, winCount = 0;
  float avgScore = 0, avgKill = 0, propBuild = 0, dayCount = 0, reputation = 0;
  FIELDS(RankNet, rank, userID, nickname, gameCount, winCount, avgScore, avgKill, propBuild, dayCount, reputation)
};

class RankInfo : public Hookable {
 public:
  // A known player's row takes the place and the match figures that are not 0.
  void AddRankData(const std::string& userID, const RankNet& row);

  Dictionary<std::string, RankNet> allRank;  // by user id

  FIELDS(RankInfo, allRank)
};

}  // namespace game
