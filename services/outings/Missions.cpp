/*
 * Counts how often a player has done each mission, and refuses visits beyond the day's number.
 * CheckMission only reads the counts, and CountMission raises one and sends them all. An outing
 * that was begun but not yet counted is in neither, so the caller passes the number of those
 * along.
 */
#include "services/outings/Missions.h"

#include "game/data/rules/Visits.h"
#include "services/motel/Feature.h"

namespace services {
namespace {

struct MissionCount {
  int missionID = 0, used = 0;
  FIELDS(MissionCount, missionID, used)
};

struct MissionCounts {
  std::vector<MissionCount> counts{};
  FIELDS(MissionCounts, counts)
};

const MissionCount* FindCount(const Player& player, int missionID) {
  return FindIn(player.State<MissionCounts>().counts,
                [&](const MissionCount& count) { return count.missionID == missionID; });
}

void PushCounts(Player& player) {
  const std::vector<MissionCount>& counts = player.State<MissionCounts>().counts;
  // An empty list is not sent. Entries that go back to 0 stay in the list, so the client hears of
  // them.
  if (!counts.empty()) player.Push("OnUpdateMissionCount", {{"missionCounts", WriteNested(counts)}});
}

// A visit that is reported late, from a bag on another machine, can exceed the day's number. The excess counts towards
// the next day.
void BeginAnew(Player& player) {
  for (MissionCount& count : player.State<MissionCounts>().counts) {
    const auto* mission = player.design.Find<game::MarchMissionFix>(count.missionID);
    // With 3 visits a day, a count of 5 becomes 2, and a count of 2 becomes 0. Missions without a
    // daily number, or no longer in the tables, start from 0.
    count.used = mission && mission->ticketNum > 0 ? std::max(0, count.used - mission->ticketNum) : 0;
  }
  PushCounts(player);
}

}  // namespace

Code CheckMission(const Player& player, const game::MarchMissionFix& mission, int underWay) {
  if (!mission.IsOpen) return Code::BadRequest;
  if (player.TowerLevel() < mission.DangerValue) return Code::TowerLevelTooLow;
  const MissionCount* count = FindCount(player, mission.MissionID);
  // A mission without an entry counts as 0. With 2 visits counted and 1 outing under way, MayVisit
  // is asked about 3.
  const int used = underWay + (count ? count->used : 0);
  const auto no = game::rules::MayVisit(mission, used);
  return no == game::rules::Refusal::None ? Code::Ok : Code(no);
}

void CountMission(Player& player, int missionID) {
  std::vector<MissionCount>& counts = player.State<MissionCounts>().counts;
  // A new entry starts with 0 uses and is raised to 1 by the next line, whose search therefore
  // cannot fail.
  if (!FindCount(player, missionID)) counts.push_back({missionID});
  ++FindIn(counts, [&](const MissionCount& known) { return known.missionID == missionID; })->used;
  PushCounts(player);
}

FEATURE(Missions) {
  feature.Keeps<MissionCounts>();
  feature.AtLogin(PushCounts);
  feature.EachMorning(BeginAnew);
}

}  // namespace services
