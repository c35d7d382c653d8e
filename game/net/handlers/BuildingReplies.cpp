// The list of buildings and jobs, and the answers to placing, moving, levelling up, repairing and tearing down.
#include "game/data/tables/rows/Buildings.h"
#include "game/net/handlers/JobSteps.h"
#include "game/net/handlers/SharedReaders.h"

namespace game {
namespace {

void DeriveMaxHP(BuildingNet& building) {
  if (building.State() == BuildState::Building) return TakeMaxHPOfFirstLevel(building);
  if (building.State() != BuildState::LevelUping) return TakeMaxHP(building, building.buildingLvID);
  if (const BuildingLvFix* level = building.Level()) TakeMaxHP(building, level->NextBuildingLvID);
}

// The motel's scene takes the record from here: it adds a new building to the model, or moves a known one.
void ConfirmPlacement(const JsonObject& reply) {
  auto building = reply.Get<std::shared_ptr<BuildingNet>>("building");
  if (!building) return;
  DeriveMaxHP(*building);
  Post(UIBuildConstruction::Hide);
  Post(BuildSceneBuilding::EnsureConstruction, building);
}

void SettleAndClose(const JsonObject& reply) {
  AnalysisResouce(reply);
  AnalysisItems(reply);
  SetUIHide();
}

// The building, if the check says that its job is finished. While it is not, the jobs take the server's times.
std::shared_ptr<BuildingNet> FinishedBuilding(const BuildTimeCheckResponse& check) {
  auto building = model::Buildings().Find(check.buildingGUID);
  if (!building || check.ok == 1) return building;
  for (auto& [id, job] : building->progressDict) {
    job->buildLeftTime = check.buildLeftTime;
    job->usedTime = check.usedTime;
  }
  return nullptr;
}

void ReleaseAllHeroes(const BuildingNet& building) {
  for (const auto& job : building.progressDict.Values()) ReleaseHeroes(*job);
}

}  // namespace

NET_HANDLER(UpdateBuildings, StopWithTip) {
  for (const JsonObject& record : reply.Objects("buildings")) {
    auto building = std::make_shared<BuildingNet>(record.As<BuildingNet>());
    DeriveMaxHP(*building);
    model::Buildings().AddBuilding(building);
  }
}

NET_HANDLER(UpdateBuildingProcesses, StopWithTip) {
  model::Buildings().UpdateProcess(reply.Get<std::vector<BuildingProcessNet>>("buildingProcesses"));
}

NET_HANDLER(BuildConstruction, StopWithTip) {
  ConfirmPlacement(reply);
  // Paid for is paid for: should the motel have been left meanwhile, its scene has not added the building.
  if (auto building = reply.Get<std::shared_ptr<BuildingNet>>("building")) {
    DeriveMaxHP(*building);
    model::Buildings().AddBuilding(building);
  }
  AnalysisItems(reply);
  if (auto job = reply.Find<BuildingProcessNet>("process")) model::Buildings().UpdateProcess(*job);
}

NET_HANDLER(MoveConstruction, StopWithTip) {
  ConfirmPlacement(reply);
}

NET_HANDLER(UpdateUpgradeOK, StopWithTip) {
  const auto record = reply.Require<BuildingNet>("building");
  if (auto building = model::Buildings().Find(record.buildingGUID)) {
    building->buildingLvID = record.buildingLvID;
    building->curHp = record.curHp;
    building->radiationStatus = record.radiationStatus;
    building->status = record.status;
    TakeMaxHP(*building, record.buildingLvID);
    Post(BuildSceneBuilding::BuildLevelUp, building);
  }
  SettleAndClose(reply);
}

NET_HANDLER(UpdateRepaireOK, StopWithTip) {
  const auto record = reply.Get<BuildingNet>("building");
  if (auto building = model::Buildings().Find(record.buildingGUID)) {
    building->status = record.status;
    building->curHp = record.curHp;
    building->radiationStatus = record.radiationStatus;
    Post(BuildSceneBuilding::BuildRepair, building);
  }
  SettleAndClose(reply);
}

NET_HANDLER(UpdateTearOK, StopWithTip) {
  if (auto building = model::Buildings().Find(reply.Get<std::string>("buildingGUID"))) {
    Post(BuildSceneBuilding::BuildTear, building);  // while its receivers can still look it up
    model::Buildings().allBuildings.Remove(building->buildingGUID);
  }
  SettleAndClose(reply);
}

NET_HANDLER(BuildTimeCheckBuilding, Silent) {
  const auto check = reply.As<BuildTimeCheckResponse>();
  auto building = FinishedBuilding(check);
  if (!building) return;
  SetStatus(*building, check.status);
  building->curHp = check.curHp;
  ReleaseAllHeroes(*building);
}

NET_HANDLER(BuildTimeCheckTearing, Silent) {
  auto building = FinishedBuilding(reply.As<BuildTimeCheckResponse>());
  if (!building) return;
  if (IBuildingFigure* figure = building->BuildGO()) figure->RemoveFromBase();
  model::Buildings().allBuildings.Remove(building->buildingGUID);
  ReleaseAllHeroes(*building);
}

}  // namespace game
