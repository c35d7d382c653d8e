// The leaderboard: every named player of these services, by any of eight figures.
#include "game/data/social/RankNet.h"
#include "game/net/requests/NeighbourRequests.h"
#include "services/motel/Feature.h"
#include "services/neighbours/MatchTally.h"

namespace services {
namespace {

using game::RankNet;
using game::RankType;

// This counts rows of the sorted list, not ranks. If 101 players are level at the top, all have
// rank 1, but row 101 is listed only for the player who asks.
constexpr size_t kPlaces = 100;

RankNet StandingOf(const Account& account) {
  const MatchTally& matches = account.states.Of<MatchTally>();
  // The divisor is at least 1, so a player without matches gets averages of 0 instead of a
  // division by zero.
  const float games = float(std::max(1, matches.games));
  return {.userID = account.userID,
          .nickname = account.nickname,
          .gameCount = matches.games,
          .winCount = matches.cameBack,
          .avgScore = float(matches.score) / games,
          .avgKill = float(matches.kills) / games,
          .propBuild = float(account.resource.propBuild),
          .dayCount = float(account.day.dayCount),
          .reputation = float(account.resource.reputation)};
}

float FigureOf(const RankNet& standing, RankType list) {
  switch (list) {
    case RankType::TOTAL_SCOR:
      // The total is worked out again from the average: a score of 900 in 4 games is kept as 225,
      // and 225 * 4 gives 900.
      return standing.avgScore * float(standing.gameCount);
    case RankType::GAME_COUNT:
      return float(standing.gameCount);
    case RankType::WIN_COUNT:
      return float(standing.winCount);
    case RankType::AVG_SCORE:
      return standing.avgScore;
    case RankType::AVG_KILL:
      return standing.avgKill;
    case RankType::PROP_BUILD:
      return standing.propBuild;
    case RankType::DAY_COUNT:
      return standing.dayCount;
    case RankType::RENOWN:
      return standing.reputation;
  }
  throw std::invalid_argument("no such list");
}

// ListRanks gives equal players the same place. The asking player's own place is always in the answer, however far down
// it is.
Answer ListRanks(Player& player, const game::GetRankListRequest& request) {
  const auto list = RankType(request.listType);
  // The cast accepts whatever number the client sent, so the range is checked here, before
  // FigureOf would throw.
  if (list < RankType::TOTAL_SCOR || list > RankType::RENOWN) return Code::BadRequest;
  std::vector<RankNet> standings;
  for (const auto& [userID, account] : player.everyone.All())
    if (!account.nickname.empty()) standings.push_back(StandingOf(account));
  const auto figure = [list](const RankNet& standing) { return FigureOf(standing, list); };
  // The greatest figure comes first. Equal players keep the order in which All() lists them.
  std::ranges::stable_sort(standings, std::greater(), figure);

  json::array told;
  for (size_t i = 0; i < standings.size(); ++i) {
    // Figures of 50, 40, 40 and 30 get the ranks 1, 2, 2 and 4. A level player copies the rank of
    // the row before, so ranks must be set from the top down, also for rows that are not told.
    const bool isLevel = i > 0 && figure(standings[i]) == figure(standings[i - 1]);
    standings[i].rank = isLevel ? standings[i - 1].rank : int(i + 1);
    if (i < kPlaces || standings[i].userID == player.account.userID) told.push_back(WriteNested(standings[i]));
  }
  return json::object{{"ranklist", told}};
}

}  // namespace

// CountMatch must run once for each match of the player. It keeps plain sums, with `cameBack`
// adding 0 or 1, and StandingOf makes the averages from them.
void CountMatch(Player& player, bool cameBack, int kills, int score) {
  auto& matches = player.State<MatchTally>();
  ++matches.games;
  matches.cameBack += cameBack;
  matches.kills += kills;
  matches.score += score;
}

FEATURE(Ranking) {
  feature.Keeps<MatchTally>();
  feature.Serves(ListRanks);
}

}  // namespace services
