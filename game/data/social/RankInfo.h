// Rows of the leaderboard that scripts have gathered; the leaderboard's window asks the server each time instead.
#pragma once

#include "game/Common.h"
#include "game/data/social/RankNet.h"

namespace game {

class RankInfo : public Hookable {
 public:
  // A known player's row takes the place and the match figures that are not 0.
  void AddRankData(const std::string& userID, const RankNet& row);

  const Dictionary<std::string, RankNet>& allRankNet() const {
    HOOK_INLINE(&RankInfo::allRankNet, this);
    return allRank;
  }

  Dictionary<std::string, RankNet> allRank;  // by user id

  FIELDS(RankInfo, allRank)
};

}  // namespace game
