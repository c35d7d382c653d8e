/*
 * Weighs the clients' reports about one player against each other and against the silence of those
 * who could have reported by now. Equal reports are grouped first, then the witnesses without a
 * report raise the number of voices. A strict majority decides at once; the later steps settle
 * when to wait and whom to believe otherwise.
 */
#include "services/matches/Referee.h"

#include <algorithm>

namespace services {
namespace {

constexpr int kFramesToReport = 45;

}  // namespace

std::optional<MatchEnd> Referee::Verdict(int actorNr, const std::vector<Witness>& witnesses, bool last) const {
  const MatchEnd left{.actorNr = actorNr, .reason = MatchEnd::kLeft};
  const auto found = reports_.find(actorNr);
  if (found == reports_.end()) return last ? std::optional(left) : std::nullopt;
  const std::map<int, MatchEnd>& reports = found->second;

  std::vector<std::pair<MatchEnd, size_t>> opinions;
  const auto count = [&](const MatchEnd& end) -> size_t& {
    for (auto& [known, voices] : opinions)
      if (known == end) return voices;
    return opinions.emplace_back(end, 0).second;
  };
  int claimed = 0;
  for (const auto& [reporter, end] : reports) {
    ++count(end);
    claimed = std::max(claimed, end.frameNum);
  }

  size_t voices = reports.size(), silent = 0;
  bool complete = true;
  for (const Witness& witness : witnesses) {
    if (reports.contains(witness.actorNr)) continue;
    ++voices;
    // A witness no more than 45 frames past the latest claimed end may still report, so it keeps
    // the question open.
    witness.seenFrame > claimed + kFramesToReport ? void(++silent) : void(complete = false);
  }
  const auto most = std::max_element(opinions.begin(), opinions.end(),
                                     [](const auto& a, const auto& b) { return a.second < b.second; });
  // Silent and late clients count as voices too: two equal reports win among three clients (4 >
  // 3), but not among four (4 > 4 fails).
  if (2 * most->second > voices) return most->first;
  if (!complete && !last) return std::nullopt;

  const auto own = reports.find(actorNr);
  if (own == reports.end() && !last) return std::nullopt;
  if (2 * silent > voices) return left;
  return own == reports.end() ? most->first : own->second;
}

}  // namespace services
