/*
 * Merges leaderboard rows by user id.
 */
#include "game/data/social/RankInfo.h"

namespace game {

void RankInfo::AddRankData(const std::string& userID, const RankNet& row) {
  HOOK(&RankInfo::AddRankData, this, userID, row);
  if (allRank.Add(userID, row)) return;
  // A 0 in the new row means no news: rank 7 followed by 0 stays 7. Fields not listed here, such
  // as nickname, keep their first value.
  RankNet& known = allRank[userID];
  if (row.rank != 0) known.rank = row.rank;
  if (row.gameCount != 0) known.gameCount = row.gameCount;
  if (row.winCount != 0) known.winCount = row.winCount;
  if (row.avgScore != 0) known.avgScore = row.avgScore;
  if (row.avgKill != 0) known.avgKill = row.avgKill;
}

TYPES(RankInfo, RankNet);

}  // namespace game
