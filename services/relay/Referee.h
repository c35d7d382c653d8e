// Every client works out the whole match and reports how it ended for whom. The referee hears them all and says which
// report counts, so that no single client can end another's match or fill its own bag against the others' word.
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
    int seenFrame = 0;  // up to which his client has the match
  };

  // The first word of a client about somebody counts.
  void Hear(int reporter, const MatchEnd& end) { reports_[end.actorNr].emplace(reporter, end); }

  // How the match has ended for this player; nothing while it has not, or while too few have had time to say so. What
  // most say counts, or else what his own client says. A witness who has gone on and reported nothing says that nothing
  // happened. If most say so, the player has merely left, whatever he claims. `last` asks for an end in any case.
  std::optional<MatchEnd> Verdict(int actorNr, const std::vector<Witness>& witnesses, bool last = false) const;

 private:
  std::map<int, std::map<int, MatchEnd>> reports_;  // about whom, by whom
};

}  // namespace services
