#include "services/motel/Jobs.h"

#include "game/data/buildings/BuildingRecords.h"
#include "game/data/rules/BuildingRules.h"
#include "services/motel/Feature.h"

namespace services {
namespace {

// `matters` is true of the kinds of timer that count.
bool HasRunning(const Player& player, const std::string& ownerGUID, bool TimerKind::*matters) {
  return FindIn(player.account.timers, [&](const Timer& timer) {
    return !timer.paused && BelongsTo(timer, ownerGUID) && KindOf(timer).*matters;
  });
}

void PushJobs(Player& player) {
  json::array records;
  for (const Timer& timer : player.account.timers) {
    if (KindOf(timer).isJob) records.push_back(JobRecord(timer));
  }
  player.Push("OnUpdateBuildingProcesses", {{"buildingProcesses", records}});
}

void RetellEnds(Player& player) {
  for (const Timer& ended : player.account.endedTimers) {
    if (const auto tell = KindOf(ended).tells) tell(player, ended);
  }
}

// What a building produces waits while it is broken, and goes on once it works again. What is ripe waits anyway.
void WaitForRepairs(Player& player, const Happening& about) {
  const Building* building = player.FindBuilding(about.buildingGUID);
  if (!building) return;
  const bool isBroken = building->status == BuildState::Broken;
  json::array jobs;
  for (Timer& timer : player.account.timers) {
    const bool isHeldUp = timer.buildingGUID == about.buildingGUID && KindOf(timer).isProducing && timer.leftTime > 0;
    if (!isHeldUp || std::exchange(timer.paused, isBroken) == isBroken) continue;
    if (KindOf(timer).isJob) jobs.push_back(JobRecord(timer));
  }
  if (!jobs.empty()) player.Push("OnUpdateBuildingProcesses", {{"buildingProcesses", jobs}});
}

}  // namespace

Code CheckIdle(const Player& player, const Building* building) {
  if (!building) return Code::NoSuchBuilding;
  const bool jobRuns = HasRunning(player, building->buildingGUID, &TimerKind::isJob);
  const auto no = game::rules::MayWorkAt(BuildType(building->buildingID), building->status, jobRuns);
  return no == game::rules::Refusal::None ? Code::Ok : Code(no);
}

Code CheckFree(const Player& player, const Hero* hero) {
  if (!hero) return Code::NoSuchHero;
  return HasRunning(player, hero->heroGUID, &TimerKind::blocksHeroes) ? Code::HeroBusy : Code::Ok;
}

Code CheckCrew(const Player& player, const std::vector<std::string>& heroGUIDs) {
  for (const std::string& guid : heroGUIDs) {
    if (const Code code = CheckFree(player, player.FindHero(guid)); code != Code::Ok) return code;
    if (std::count(heroGUIDs.begin(), heroGUIDs.end(), guid) > 1) return Code::HeroBusy;
  }
  return heroGUIDs.empty() ? Code::NoSuchHero : Code::Ok;
}

Timer& StartJob(Player& player, const TimerKind& kind, const Building& building, int seconds,
                std::vector<std::string> heroGUIDs, int processID) {
  return StartTimer(
      player, kind, seconds,
      {.buildingGUID = building.buildingGUID, .heroIdList = std::move(heroGUIDs), .processID = processID});
}

Code PauseJob(Timer* job) {
  if (!job || job->paused) return Code::NotNow;
  job->paused = true;
  return Code::Ok;
}

Code ResumeJob(const Player& player, Timer* job) {
  if (!job || !job->paused) return Code::NotNow;
  const TimerKind& kind = KindOf(*job);
  Code code = CheckIdle(player, player.FindBuilding(job->buildingGUID));
  if (code == Code::Ok && kind.blocksHeroes) code = CheckCrew(player, job->heroIdList);
  job->paused = code != Code::Ok;
  return code;
}

void CancelJobsAt(Player& player, const Building& building) {
  std::vector<Timer>& timers = player.account.timers;
  const auto isThere = [&](const Timer& timer) { return timer.buildingGUID == building.buildingGUID; };
  std::vector<Timer> cancelled;
  std::ranges::copy_if(timers, std::back_inserter(cancelled), isThere);
  std::erase_if(timers, isThere);
  for (const Timer& timer : cancelled) {
    if (const auto breakOff = KindOf(timer).breaksOff) breakOff(player, timer);
  }
}

json::value JobRecord(const Timer& job) {
  using Record = game::BuildingProcessNet;
  return WriteNested(Record{job.buildingGUID, job.heroIdList, job.leftTime, job.usedTime, job.processID, job.data,
                            job.paused ? Record::kPaused : Record::kRunning});
}

FEATURE(Jobs) {
  feature.AtLogin(PushJobs, Burst::Jobs);
  feature.AtLogin(RetellEnds, Burst::Jobs);
  for (const char* what : {happened::kBroken, happened::kRepaired, happened::kRaised})
    feature.Hears(what, WaitForRepairs);
}

}  // namespace services
