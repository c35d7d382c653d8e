#include "services/motel/Jobs.h"

namespace services {
namespace {

void EndJob(Player& player, const Job& job) {
  Building& building = *player.FindBuilding(job.buildingGUID);
  if (job.kind == JobKind::Agent) return EndAgentWork(player, job);
  if (job.kind == JobKind::DoorSkill) building.skillLvID = job.gain;
  player.Mend(building, job.kind == JobKind::DoorSkill ? 0 : job.gain);
}

}  // namespace

Code CheckIdle(const Player& player, const Building* building) {
  if (!building) return Code::NoSuchBuilding;
  return player.JobAt(*building) ? Code::BuildingBusy : Code::Ok;
}

Job& StartJob(Player& player, const Building& building, JobKind kind, int seconds, int gain) {
  // Told again, the end of an earlier job here would read as the end of this one.
  std::erase_if(player.account.endedJobs, [&](const Job& job) { return job.buildingGUID == building.buildingGUID; });
  player.account.jobs.push_back({.buildingGUID = building.buildingGUID,
                                 .buildLeftTime = seconds,
                                 .kind = kind,
                                 .gain = gain,
                                 .eventGUID = player.NewGuid('e')});
  return player.account.jobs.back();
}

void AdvanceJobs(Player& player, int seconds) {
  std::vector<Job> ended;
  for (Job& job : player.account.jobs) {
    const int worked = job.status == Job::kRunning ? std::min(seconds, job.buildLeftTime) : 0;
    job.buildLeftTime -= worked;
    job.usedTime += worked;
    if (job.kind == JobKind::Agent) player.ActivityOf(job.heroIdList.at(0), kAgentActivity).accumulated += worked;
    if (job.buildLeftTime == 0) ended.push_back(job);
  }
  std::erase_if(player.account.jobs, [](const Job& job) { return job.buildLeftTime == 0; });

  for (const Job& job : ended) {
    EndJob(player, job);
    TellJobEnd(player, job);
    player.account.endedJobs.push_back(job);
  }
}

void TellJobEnd(Player& player, const Job& job) {
  const Building* building = player.FindBuilding(job.buildingGUID);
  if (!building) return;
  switch (job.kind) {
    case JobKind::Construction:  // the client asks by itself; only its build points are news
      return player.Push("OnUpdateUser", player.WithStock());
    case JobKind::QuickRepair:
      return player.Push("OnQuickRepaireOK", player.WithStock({{"building", WriteNested(*building)}}));
    case JobKind::DoorSkill:
      return player.Push("OnUpgradeBuildingSkillOK", {{"building", WriteNested(*building)}});
    case JobKind::Agent:
      return player.Push("OnOfflineDone",
                         player.WithStock({{"workLevel", player.FindHero(job.heroIdList.at(0))->workLevel},
                                           {"buildingGUID", job.buildingGUID},
                                           {"processID", job.processID}}));
  }
}

}  // namespace services
