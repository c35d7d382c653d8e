// Agent work: a hero runs "his" building for wages, for as long as his work time of the day lasts.
#include "game/data/tables/rows/Facilities.h"
#include "game/data/tables/rows/Heroes.h"
#include "services/motel/Heroes.h"
#include "services/motel/Jobs.h"
#include "services/motel/Routes.h"

namespace services {
namespace {

constexpr auto kWorkTimeADay = Config(10137);

struct HeroRequest {
  std::string heroGUID{};
  FIELDS(HeroRequest, heroGUID)
};

const game::OemMissionFixed* MissionOf(const Player& player, const Hero& hero) {
  return player.design.Last<game::OemMissionFixed>([&](const auto& row) { return row.characterID == hero.heroID; });
}

const Building* FreeWorkplace(const Player& player, const game::OemMissionFixed& mission) {
  for (const Building& building : player.account.buildings) {
    const bool free = building.status == BuildState::Normal && !player.JobAt(building);
    if (free && building.buildingID == mission.buildingID) return &building;
  }
  return nullptr;
}

Answer Start(Player& player, const HeroRequest& request) {
  const Hero* hero = player.FindHero(request.heroGUID);
  const game::OemMissionFixed* mission = hero ? MissionOf(player, *hero) : nullptr;
  if (!mission) return Code::NoSuchHero;
  if (player.JobOf(*hero)) return Code::HeroBusy;
  const Building* building = FreeWorkplace(player, *mission);
  if (!building) return Code::NoWorkplace;
  const Activity& today = player.ActivityOf(hero->heroGUID, kAgentActivity);
  const int seconds = std::min(mission->timeLimit, player.design.Value(kWorkTimeADay, 28800) - today.accumulated);
  if (seconds <= 0) return Code::NoWorkTimeLeft;

  Job& job = StartJob(player, *building, JobKind::Agent, seconds);
  job.heroIdList = {hero->heroGUID};
  return json::object{{"process", WriteNested(job)}, {"activity", WriteNested(today)}};
}

Answer Switch(Player& player, const HeroRequest& request, int status) {
  const Hero* hero = player.FindHero(request.heroGUID);
  if (!hero) return Code::NoSuchHero;
  Job* job = player.JobOf(*hero);
  if (!job || job->kind != JobKind::Agent || job->status == status) return Code::NotNow;
  job->status = status;
  player.PushActivities();
  return json::object{{"process", WriteNested(*job)}};
}

Answer Pause(Player& player, const HeroRequest& request) {
  return Switch(player, request, Job::kPaused);
}

Answer Resume(Player& player, const HeroRequest& request) {
  return Switch(player, request, Job::kRunning);
}

const game::WorkLevelFixData* WorkLevel(const Design& design, int level) {
  return design.Last<game::WorkLevelFixData>([&](const auto& row) { return row.level == level; });
}

// A better hero and a better building both shorten a unit of work.
int SecondsPerUnit(const Player& player, const Hero& hero, const Building& building) {
  const auto* skill = WorkLevel(player.design, hero.level);
  const auto* tools = player.design.Last<game::BuildingEnhanceFixData>(
      [&](const auto& row) { return row.BuildingLevel == player.LevelOf(building).BuildingLv; });
  if (!skill) throw std::runtime_error("no work level " + std::to_string(hero.level));
  return std::max(1, skill->timePerCount * 100 / std::max(1, tools ? tools->WorkEfficiency : 100));
}

// The experience that a level asks for counts from the very beginning.
void Learn(const Design& design, Hero& hero, int experience) {
  hero.workExp += experience;
  while (WorkLevel(design, hero.workLevel + 1) && hero.workExp >= WorkLevel(design, hero.workLevel)->levelupExp) {
    ++hero.workLevel;
  }
}

}  // namespace

void EndAgentWork(Player& player, const Job& job) {
  Hero& hero = *player.FindHero(job.heroIdList.at(0));
  const game::OemMissionFixed* mission = MissionOf(player, hero);
  if (!mission) return;
  const int units = job.usedTime / SecondsPerUnit(player, hero, *player.FindBuilding(job.buildingGUID));
  player.Give({ItemType(mission->bonusType), mission->bonusID, units * mission->bonusNum});
  Learn(player.design, hero, units * mission->exp);

  player.Push("OnUpdateItems", player.WithStock());
  player.Push("OnUpdateTrains", {{"trains", TrainingRecords(player)}});
  player.PushActivities();
}

void AddAgentRoutes(Routes& routes) {
  routes.Add("logic.oemHandler.start", Start);
  routes.Add("logic.oemHandler.pause", Pause);
  routes.Add("logic.oemHandler.resume", Resume);
}

}  // namespace services
