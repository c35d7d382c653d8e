// Agent work: a hero runs the matching building for wages, for as long as the hero's work time of the day lasts.
#include "game/data/rules/HiredWork.h"
#include "game/data/tables/rows/Buildings.h"
#include "game/data/tables/rows/Facilities.h"
#include "game/data/tables/rows/Heroes.h"
#include "game/net/requests/HeroRequests.h"
#include "services/motel/Feature.h"
#include "services/motel/Heroes.h"
#include "services/motel/Jobs.h"
#include "services/motel/Notices.h"

namespace services {
namespace {

constexpr const char* kHiredOut = "HiredOut";
constexpr int kAgentProcess = 2;  // a paused shift stays at its building beside a repair

const game::OemMissionFixed* MissionOf(const Player& player, const Hero& hero) {
  return player.design.Last<game::OemMissionFixed>([&](const auto& row) { return row.characterID == hero.heroID; });
}

const Building* FreeWorkplace(const Player& player, const game::OemMissionFixed& mission) {
  for (const Building& building : player.account.buildings) {
    const bool free = building.status == BuildState::Normal && CheckIdle(player, &building) == Code::Ok;
    if (free && building.buildingID == mission.buildingID) return &building;
  }
  return nullptr;
}

const game::WorkLevelFixData* WorkLevel(const Design& design, int level) {
  return design.Last<game::WorkLevelFixData>([&](const auto& row) { return row.level == level; });
}

int SecondsPerOrder(const Player& player, const Hero& hero, const Building& building) {
  const int seconds = game::rules::SecondsPerOrder(hero.level, player.LevelOf(building).BuildingLv,
                                                   player.design.All<game::WorkLevelFixData>(),
                                                   player.design.All<game::BuildingEnhanceFixData>());
  // PayWages divides by this number, so zero must not get through. During a timer's end,
  // EndDueTimers turns the exception into a TimerFailure that names the timer.
  if (seconds <= 0) throw std::runtime_error("no work level " + std::to_string(hero.level));
  return seconds;
}

// Learn compares with the hero's whole experience: `levelupExp` counts from the first level on.
void Learn(const Design& design, Hero& hero, int experience) {
  hero.workExp += experience;
  // If levels 1 and 2 have a `levelupExp` of 100 and 250, a hero of level 1 who reaches 260 rises
  // to 3 at once. Without a row for the next level the climb stops, though experience still adds
  // up.
  while (WorkLevel(design, hero.workLevel + 1) && hero.workExp >= WorkLevel(design, hero.workLevel)->levelupExp) {
    ++hero.workLevel;
  }
}

// PayWages serves both a shift that has ended and one broken off with its building, and pays whole
// orders only: at 60 seconds an order, 250 seconds used make 4 orders, and the last 10 seconds
// earn nothing.
void PayWages(Player& player, const Timer& job) {
  Hero& hero = *player.FindHero(job.heroIdList.at(0));
  const game::OemMissionFixed* mission = MissionOf(player, hero);
  if (!mission) return;
  const int orders = job.usedTime / SecondsPerOrder(player, hero, *player.FindBuilding(job.buildingGUID));
  // FinishTimer has set `leftTime` to 0, so a shift that ran out goes on to its notice even
  // without a full order. Only one broken off that early ends here in silence.
  if (orders == 0 && job.leftTime > 0) return;
  const int wages = orders * mission->bonusNum;
  player.Give({ItemType(mission->bonusType), mission->bonusID, wages});
  Learn(player.design, hero, orders * mission->exp);
  // During an absence the away report hears this and takes wages in PB out of its `pb` again,
  // where Give had them counted.
  player.Report(
      {happened::kWorkedForHire, mission->bonusID, wages, mission->bonusType, job.buildingGUID, hero.heroGUID});
  Notify(player, Notice::HireOK, {hero.heroID, mission->bonusType, mission->bonusID, wages});

  player.Push("OnUpdateItems", player.WithStock());
  player.Push("OnUpdateTrains", {{"trains", TrainingRecords(player)}});
  player.PushActivities();
}

// The login burst may repeat this when the building is gone, so the building's GUID comes from the
// timer. The hero must still exist.
void TellWorkDone(Player& player, const Timer& job) {
  player.Push("OnOfflineDone", player.WithStock({{"workLevel", player.FindHero(job.heroIdList.at(0))->workLevel},
                                                 {"buildingGUID", job.buildingGUID},
                                                 {"processID", job.processID}}));
}

constexpr TimerKind kAgentWork{.name = "Agent",
                               .eventType = 25,
                               .blocksHeroes = true,
                               .isJob = true,
                               .ends = PayWages,
                               .tells = TellWorkDone,
                               .breaksOff = PayWages};

void CountWorkTime(Player& player, int seconds) {
  for (const Timer& job : player.account.timers) {
    if (job == kAgentWork && IsRunning(player, job))
      player.ActivityOf(job.heroIdList.at(0), ActivityType::Oem).accumulated += seconds;
  }
}

// ShortenShifts mends the shifts of earlier versions, which were eight hours long.
bool ShortenShifts(Player& player) {
  bool shortened = false;
  for (Timer& job : player.account.timers) {
    if (job != kAgentWork) continue;
    const game::OemMissionFixed* mission = MissionOf(player, *player.FindHero(job.heroIdList.at(0)));
    if (!mission || (job.usedTime + job.leftTime <= mission->timeLimit && job.processID == kAgentProcess)) continue;
    shortened = true;
    // One second is kept back, so that the shift still ends and pays in the usual way. With a
    // limit of 3600, 7200 used and 21600 left become 3599 and 1; 1000 used and 27800 left become
    // 1000 and 2600.
    job.usedTime = std::min(job.usedTime, mission->timeLimit - 1);
    job.leftTime = std::min(job.leftTime, mission->timeLimit - job.usedTime);
    job.processID = kAgentProcess;
  }
  return shortened;
}

Timer* AgentWorkOf(const Player& player, const std::string& heroGUID) {
  // An empty GUID would make FindTimer return anyone's shift, so the hero must be found first.
  return player.FindHero(heroGUID) ? FindTimer(player, kAgentWork, heroGUID) : nullptr;
}

Answer StartWork(Player& player, const game::OemHandlerStartRequest& request) {
  const Hero* hero = player.FindHero(request.heroGUID);
  if (const Code code = CheckFree(player, hero); code != Code::Ok) return code;
  // A paused shift does not block its hero, so CheckFree can let the hero pass; this line prevents
  // a second shift beside the paused one.
  if (AgentWorkOf(player, request.heroGUID)) return Code::HeroBusy;
  const game::OemMissionFixed* mission = MissionOf(player, *hero);
  const Building* building = mission ? FreeWorkplace(player, *mission) : nullptr;
  if (!building) return Code::NoWorkplace;
  // The shorter limit wins: with a mission of 3600 seconds and 1200 left of the hero's allowance,
  // the shift lasts 1200.
  const int seconds = std::min(mission->timeLimit, player.AllowanceLeft(*hero, ActivityType::Oem));
  if (seconds <= 0) return Code::NoWorkTimeLeft;

  // This is a copy, because whatever hears the report below may start or remove timers and so move
  // the stored one.
  const Timer job = StartJob(player, kAgentWork, *building, seconds, {hero->heroGUID}, kAgentProcess);
  player.Report({.what = kHiredOut, .buildingGUID = building->buildingGUID, .heroGUID = hero->heroGUID});
  return json::object{{"process", JobRecord(player, job)},
                      {"activity", WriteNested(player.ActivityOf(hero->heroGUID, ActivityType::Oem))}};
}

Answer PauseWork(Player& player, const game::OemHandlerPauseRequest& request) {
  Timer* job = AgentWorkOf(player, request.heroGUID);
  // `job` is null for a hero without a shift, and is dereferenced below only once PauseJob has
  // answered Ok.
  if (const Code code = PauseJob(job); code != Code::Ok) return code;
  player.PushActivities();
  return json::object{{"process", JobRecord(player, *job)}};
}

Answer ResumeWork(Player& player, const game::OemHandlerResumeRequest& request) {
  Timer* job = AgentWorkOf(player, request.heroGUID);
  if (const Code code = ResumeJob(player, job); code != Code::Ok) return code;
  player.PushActivities();
  return json::object{{"process", JobRecord(player, *job)}};
}

}  // namespace

FEATURE(AgentWork) {
  feature.Serves(StartWork);
  feature.Serves(PauseWork);
  feature.Serves(ResumeWork);
  feature.Runs(kAgentWork);
  feature.AsTimePasses(CountWorkTime);
  feature.Mends(ShortenShifts);
}

}  // namespace services
