/*
 * Changes the jobs and statuses of buildings in the model and passes the results to figures and
 * windows by posted messages. The steps on heroes start from the job's list of GUIDs, which
 * HeroesOf turns into roster ids. EndJob is where a job leaves its building: it is reached
 * directly, or through SetStatus when a site is finished. It needs the job to be still in the
 * building, since the heroes to release are read from it.
 */
#include "game/net/handlers/JobSteps.h"

#include "game/data/GameData.h"
#include "game/data/Model.h"
#include "game/data/heroes/HerosInfo.h"
#include "game/data/tables/StaticData.h"
#include "game/data/tables/rows/Buildings.h"
#include "game/net/NetHandler.h"

namespace game {
namespace {

// The hero of a paused job may have taken up another job since, or may have left the motel.
bool IsElsewhere(int hero, const BuildingProcessNet& job) {
  // The record is used without a check, so the id must be one that the roster knows. ReleaseHeroes
  // passes ids from HeroesOf, which come from the roster.
  const HeroAttribute& record = *model::Heroes().Find(hero);
  if (IsOut(record.currNpcState)) return true;
  // Only a running job counts as another one. If job 1 of building A ends while the hero's record
  // shows job 1 running in building B, the GUIDs differ and the hero stays at B; if that job is
  // not running, the hero is released.
  const BuildingProcessNet* foremost = record.processNet.get();
  return foremost && foremost->status == BuildingProcessNet::kRunning &&
         (foremost->buildingGUID != job.buildingGUID || foremost->processID != job.processID);
}

}  // namespace

void SetStatus(BuildingNet& building, int status) {
  // This must be read before the next line overwrites the status, or the change from site to
  // finished building could not be seen.
  const bool wasSite = !building.IsFinished();
  building.status = status;
  // The construction job ends here, because the game asks about its end only while the building is a site.
  if (wasSite && building.IsFinished()) EndJob(building.buildingGUID, kMainJob);
  if (IBuildingFigure* figure = building.BuildGO()) figure->SetState(building.State());
}

void SetStatusAndRefresh(const std::shared_ptr<BuildingNet>& building, int status) {
  SetStatus(*building, status);
  if (building->BuildGO()) Post(UIBuildInfo::UpdateShow, building);
}

void TakeRadiationStatuses(const std::vector<BuildingNet>& records) {
  for (const BuildingNet& record : records) {
    if (auto building = model::Buildings().Find(record.buildingGUID))
      building->radiationStatus = record.radiationStatus;
  }
}

void TakeMaxHP(BuildingNet& building, int levelID) {
  if (const auto* level = GameData::Static().StaticFix<BuildingLvFix>(levelID)) building.maxHP = level->HP;
}

// Two rows are needed: the building's type names its first level, and that level has the HP. If
// either is missing, maxHP stays as it was.
void TakeMaxHPOfFirstLevel(BuildingNet& building) {
  if (const auto* type = GameData::Static().StaticFix<BuildingFix>(building.buildingID))
    TakeMaxHP(building, type->BuildingLvID);
}

BuildingProcessNet& PatchJob(BuildingNet& building, const AppointedPersonResponse& reported) {
  // The reference points into the dictionary, and the lookup adds an empty entry for an unknown
  // id, so filling job below also stores it in the building.
  std::shared_ptr<BuildingProcessNet>& job = building.progressDict[reported.processID];
  // Only a new job gets the running status. One that exists keeps its status and its heroes,
  // because the reply's fields below do not touch them.
  if (!job) job = std::make_shared<BuildingProcessNet>(BuildingProcessNet{.status = BuildingProcessNet::kRunning});
  job->buildingGUID = building.buildingGUID;
  job->processID = reported.processID;
  job->buildLeftTime = reported.buildLeftTime;
  job->usedTime = reported.usedTime;
  job->data = reported.data;
  return *job;
}

// An id of 0 means that the roster does not know the GUID. Such heroes are left out, so the result
// can be shorter than heroIdList.
std::vector<int> HeroesOf(const BuildingProcessNet& job) {
  std::vector<int> heroes;
  for (const std::string& guid : job.heroIdList)
    if (int id = model::Heroes().GetHeroIdFromGUID(guid)) heroes.push_back(id);
  return heroes;
}

NpcAiState WorkStateFor(BuildState state) {
  switch (state) {
    case BuildState::LevelUping:
      return NpcAiState::WorkLevelUp;
    case BuildState::Repairing:
      return NpcAiState::WorkRepair;
    case BuildState::Tearing:
      return NpcAiState::WorkTakeDown;
    case BuildState::Making:
      return NpcAiState::WorkMake;
    default:
      return NpcAiState::WorkBuild;
  }
}

void SendToWorkPoints(const BuildingNet& building, const BuildingProcessNet& job, NpcAiState state) {
  // Places are counted over the known heroes, not over heroIdList. If the second of three GUIDs is
  // unknown, the third hero gets place 1 and no gap is left.
  int place = 0;
  for (int hero : HeroesOf(job)) {
    IBuildingFigure* figure = building.BuildGO();
    if (!figure) return;
    const FigurePoint work = figure->GetWorkPoint(place++);
    Post(NpcEvent::SetNpcWork, NpcMsgBase{hero, state, work.position, work.lookAt});
  }
}

void SendToUsePoints(const BuildingNet& building, const BuildingProcessNet& job, NpcAiState state) {
  int place = 0;
  for (int hero : HeroesOf(job)) {
    IBuildingFigure* figure = building.BuildGO();
    if (!figure) return;
    // Both points are taken for the same place, so the counter moves on only after the message has
    // been posted.
    const FigurePoint use = figure->GetUsePoint(place), act = figure->GetActPoint(place);
    Post(NpcEvent::SetNpcWork, NpcMsgBase{hero, state, use.position, use.lookAt, act.position, act.lookAt});
    ++place;
  }
}

void CallOffHeroes(const BuildingProcessNet& job) {
  for (int hero : HeroesOf(job)) Post(NpcEvent::StopNpcWork, hero);
}

void ReleaseHeroes(const BuildingProcessNet& job) {
  for (int hero : HeroesOf(job)) {
    // Stopping this hero would break off the work or the outing that it has taken up since.
    if (IsElsewhere(hero, job)) continue;
    model::Heroes().StopNpcWork(hero);
    Post(NpcEvent::StopNpcWork, hero);
  }
}

// The heroes are released before the job is removed, because their list is part of it. A second
// call for the same job finds nothing and returns, so SetStatus may follow ClearHeroAttribute
// without harm.
void EndJob(const std::string& buildingGUID, int processID) {
  auto building = model::Buildings().Find(buildingGUID);
  const BuildingProcessNet* job = building ? building->FindProgress(processID) : nullptr;
  if (!job) return;
  ReleaseHeroes(*job);
  building->RemoveProgress(processID);
}

}  // namespace game
