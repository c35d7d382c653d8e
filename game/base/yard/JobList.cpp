// Takes the server's list of jobs. The list also repairs what a lost answer left undone: it sends heroes to a job whose
// own answer never arrived.
#include "game/base/yard/BuildingKind.h"
#include "game/data/Model.h"
#include "game/data/buildings/BuildingsInfo.h"
#include "game/data/heroes/Engaged.h"
#include "game/data/heroes/HerosInfo.h"
#include "game/net/NetHandler.h"
#include "game/net/handlers/JobSteps.h"

namespace game {
namespace {

// A hero is idle for the job if the hero is free, or is still marked as engaged because the answer to the order was
// lost.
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
