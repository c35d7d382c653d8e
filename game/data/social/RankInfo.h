// RankInfo holds rows of the leaderboard that scripts have gathered. The leaderboard's window asks the server each time
// instead.
#pragma once

#include "game/Common.h"
#include "game/data/social/RankNet.h"

namespace game {

class RankInfo : public Hookable {
 public:
  // For a known player, AddRankData replaces the place, and those match figures that are not 0 in the new row.
  void AddRankData(const std::string& userID, const RankNet& row);

  const Dictionary<std::string, RankNet>& allRankNet() const {
    HOOK_INLINE(&RankInfo::allRankNet, this);
    return allRank;
  }

  Dictionary<std::string, RankNet> allRank;  // by user id

  FIELDS(RankInfo, allRank)
};

}  // namespace game
