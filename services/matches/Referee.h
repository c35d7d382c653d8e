// Every client works out the whole match and reports how it ended for each player. Referee collects the reports and
// says which one counts, so that no single client can end another player's match, or claim goods that the others deny.
#pragma once

#include <map>
#include <optional>
#include <vector>

#include "game/data/rules/Matches.h"

namespace services {

using game::MatchEnd;

class Referee {
 public:
  struct Witness {
    int actorNr = 0;
    int seenFrame = 0;  // the last frame that the player's client has confirmed
  };

  // Hear keeps only the first report of a client about a player.
  void Hear(int reporter, const MatchEnd& end) { reports_[end.actorNr].emplace(reporter, end); }

  // Verdict returns how the match has ended for this player; nothing while it has not, or while too few clients have
  // had time to report. The report of the majority counts, or else that of the player's own client. A witness that has
  // gone on and reported nothing says that nothing happened; if the majority says so, the player has merely left,
  // whatever their client claims. With `last`, there is always an end.
  std::optional<MatchEnd> Verdict(int actorNr, const std::vector<Witness>& witnesses, bool last = false) const;

 private:
  std::map<int, std::map<int, MatchEnd>> reports_;  // by the player reported on, then by the reporter
};

}  // namespace services
