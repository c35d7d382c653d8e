/*
 * Decides whether a building or a hero is free for work, and starts, pauses, resumes and cancels
 * the timers that stand for jobs. The checks look at the running timers in the account, so no
 * separate busy flag has to be kept in step. JobRecord turns a timer into what the game shows,
 * both for the full list at login and for the jobs of one building whose state has changed.
 */
#include "services/motel/Jobs.h"

#include "game/data/buildings/BuildingRecords.h"
#include "game/data/rules/BuildingRules.h"
#include "services/motel/Feature.h"

namespace services {
namespace {

// HasRunning counts only kinds of timer for which `matters` is true.
bool HasRunning(const Player& player, const std::string& ownerGUID, bool TimerKind::*matters) {
  // One match is enough: the pointer that FindIn returns becomes true, and null becomes false.
  return FindIn(player.account.timers, [&](const Timer& timer) {
    return BelongsTo(timer, ownerGUID) && KindOf(timer).*matters && IsRunning(player, timer);
  });
}

void PushJobs(Player& player) {
  json::array records;
  for (const Timer& timer : player.account.timers) {
    if (KindOf(timer).isJob) records.push_back(JobRecord(player, timer));
  }
  player.Push("OnUpdateBuildingProcesses", {{"buildingProcesses", records}});
}

void RetellEnds(Player& player) {
  for (const Timer& ended : player.account.endedTimers) {
    // Kinds without a `tells` are passed over.
    if (const auto tell = KindOf(ended).tells) tell(player, ended);
  }
}

// TellOfJobsIn pushes the jobs in a building that has broken or works again: the game counts down by itself, so it must
// hear which jobs now wait or go on.
void TellOfJobsIn(Player& player, const Happening& about) {
  json::array jobs;
  for (const Timer& timer : player.account.timers) {
    const TimerKind& kind = KindOf(timer);
    if (timer.buildingGUID == about.buildingGUID && kind.isJob && !kind.isDoneToBuilding)
      jobs.push_back(JobRecord(player, timer));
  }
  if (!jobs.empty()) player.Push("OnUpdateBuildingProcesses", {{"buildingProcesses", jobs}});
}

}  // namespace

Code CheckIdle(const Player& player, const Building* building) {
  if (!building) return Code::NoSuchBuilding;
  const bool jobRuns = HasRunning(player, building->buildingGUID, &TimerKind::isJob);
  const auto no = game::rules::MayWorkAt(BuildType(building->buildingID), building->status, jobRuns);
  // The numbers of the refusals serve as codes too, so the cast hands the reason on to the game.
  return no == game::rules::Refusal::None ? Code::Ok : Code(no);
}

Code CheckFree(const Player& player, const Hero* hero) {
  if (!hero) return Code::NoSuchHero;
  return HasRunning(player, hero->heroGUID, &TimerKind::blocksHeroes) ? Code::HeroBusy : Code::Ok;
}

Code CheckCrew(const Player& player, const std::vector<std::string>& heroGUIDs) {
  for (const std::string& guid : heroGUIDs) {
    if (const Code code = CheckFree(player, player.FindHero(guid)); code != Code::Ok) return code;
    // A hero named twice would pass CheckFree both times. A crew of A, B, A is refused at the
    // first A, because the whole list is counted.
    if (std::count(heroGUIDs.begin(), heroGUIDs.end(), guid) > 1) return Code::HeroBusy;
  }
  return heroGUIDs.empty() ? Code::NoSuchHero : Code::Ok;
}

// StartJob runs none of the checks above, so a caller that depends on them must ask first.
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

Code ResumeJob(Player& player, Timer* job) {
  if (!job || !job->paused) return Code::NotNow;
  const Building* building = player.FindBuilding(job->buildingGUID);
  // CheckIdle also refuses a null building, so the dereference below relies on it coming first.
  // The job itself is still paused here and does not count as the one that blocks.
  if (const Code code = CheckIdle(player, building); code != Code::Ok) return code;
  if (const auto no = game::rules::MayWorkIn(building->status); no != game::rules::Refusal::None) return Code(no);
  if (KindOf(*job).blocksHeroes) {
    if (const Code code = CheckCrew(player, job->heroIdList); code != Code::Ok) return code;
    // This comes after the last check, so a refused resume leaves the account as it was.
    PutOffWhatWaits(player, job->heroIdList);
  }
  job->paused = false;
  return Code::Ok;
}

void CancelJobsAt(Player& player, const Building& building) {
  std::vector<Timer>& timers = player.account.timers;
  const auto isThere = [&](const Timer& timer) { return timer.buildingGUID == building.buildingGUID; };
  // The timers are copied out and erased before the first `breaksOff` runs. A handler may then
  // change the list of timers without upsetting this loop, and it finds the cancelled jobs already
  // gone.
  std::vector<Timer> cancelled;
  std::ranges::copy_if(timers, std::back_inserter(cancelled), isThere);
  std::erase_if(timers, isThere);
  for (const Timer& timer : cancelled) {
    if (const auto breakOff = KindOf(timer).breaksOff) breakOff(player, timer);
  }
}

json::value JobRecord(const Player& player, const Timer& job) {
  using Record = game::BuildingProcessNet;
  // The state comes from IsRunning and not from the job's own flag, so a job that waits for its
  // broken building is shown as paused too.
  return WriteNested(Record{job.buildingGUID, job.heroIdList, job.leftTime, job.usedTime, job.processID, job.data,
                            IsRunning(player, job) ? Record::kRunning : Record::kPaused});
}

FEATURE(Jobs) {
  feature.AtLogin(PushJobs, Burst::Jobs);
  feature.AtLogin(RetellEnds, Burst::Jobs);
  for (const char* what : {happened::kBroken, happened::kRepaired, happened::kRaised})
    feature.Hears(what, TellOfJobsIn);
}

}  // namespace services
