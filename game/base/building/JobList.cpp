// The list of jobs. It also tells of a job whose own answer went down with the line.
#include "game/base/building/BuildingKind.h"
#include "game/data/Model.h"
#include "game/data/buildings/BuildingsInfo.h"
#include "game/data/heroes/Engaged.h"
#include "game/data/heroes/HerosInfo.h"
#include "game/net/NetHandler.h"
#include "game/net/handlers/JobSteps.h"

namespace game {
namespace {

// Or one who has been sent there, and the answer was lost.
bool HasIdleHero(const BuildingProcessNet& job) {
  const std::vector<int> free = model::Heroes().GetFreeHeros();
  return std::ranges::any_of(HeroesOf(job),
                             [&](int hero) { return heroes::IsEngaged(hero) || std::ranges::count(free, hero) > 0; });
}

void CallCrew(const BuildingProcessNet& job) {
  const auto building = model::Buildings().Find(job.buildingGUID);
  if (!building) return;
  const NpcAiState work = BuildingKind::WorkAt(*building);
  IsCare(work) ? SendToUsePoints(*building, job, work) : SendToWorkPoints(*building, job, work);
}

}  // namespace

NET_HANDLER(UpdateBuildingProcesses, StopWithTip) {
  const auto jobs = reply.Get<std::vector<BuildingProcessNet>>("buildingProcesses");
  model::Buildings().UpdateProcess(jobs);
  for (const BuildingProcessNet& job : jobs) {
    if (job.status == BuildingProcessNet::kPaused) ReleaseHeroes(job);
    if (job.status == BuildingProcessNet::kRunning && HasIdleHero(job)) CallCrew(job);
  }
}

}  // namespace game
