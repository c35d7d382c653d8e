// The list of buildings, and the answers to placing, moving, levelling up, repairing and tearing down.
#include "game/data/tables/rows/Buildings.h"
#include "game/framework/ui/UIWindows.h"
#include "game/net/NetBehaviour.h"
#include "game/net/handlers/BaseScene.h"
#include "game/net/handlers/JobSteps.h"
#include "game/net/handlers/SharedReaders.h"

namespace game {
namespace {

using Building = std::shared_ptr<BuildingNet>;

void DeriveMaxHP(BuildingNet& building) {
  if (building.State() == BuildState::Building) return TakeMaxHPOfFirstLevel(building);
  if (building.State() != BuildState::LevelUping) return TakeMaxHP(building, building.buildingLvID);
  if (const BuildingLvFix* level = building.Level()) TakeMaxHP(building, level->NextBuildingLvID);
}

void ConfirmPlacement(const Building& record) {
  DeriveMaxHP(*record);
  const Building building = model::Buildings().Place(record);
  Post(UIBuildConstruction::Hide);
  Post(BuildSceneBuilding::EnsureConstruction, building);
}

void TakeCondition(BuildingNet& building, const BuildingNet& record) {
  building.status = record.status;
  building.curHp = record.curHp;
  building.radiationStatus = record.radiationStatus;
}

void ConfirmLevel(const Building& building, const BuildingNet& record) {
  TakeCondition(*building, record);
  building->buildingLvID = record.buildingLvID;
  TakeMaxHP(*building, record.buildingLvID);
  Post(BuildSceneBuilding::BuildLevelUp, building);
}

void ConfirmRepair(const Building& building, const BuildingNet& record) {
  TakeCondition(*building, record);
  Post(BuildSceneBuilding::BuildRepair, building);
}

void Forget(const Building& building) {
  model::Buildings().allBuildings.Remove(building->buildingGUID);
  UIWindows::CloseWindowsAbout(building->buildingGUID);
}

void ConfirmTear(const Building& building) {
  for (const int processID : building->progressDict.Keys()) EndJob(building->buildingGUID, processID);
  Post(BuildSceneBuilding::BuildTear, building);  // before Forget, because the receivers look the building up
  Forget(building);
}

// CatchUp does for a known building what the lost answer to a request would have done.
void CatchUp(const Building& building, const BuildingsInfo::List& listed) {
  const auto found = std::ranges::find(listed, building->buildingGUID, &BuildingNet::buildingGUID);
  if (found == listed.end()) return ConfirmTear(building);
  const BuildingNet& record = **found;
  if (record.posX != building->posX || record.posZ != building->posZ || record.orientation != building->orientation)
    ConfirmPlacement(*found);
  if (!building->IsFinished()) return;  // BuildTimeCheckRequest finishes a construction

  building->enhance = record.enhance;
  building->enhanceValue = record.enhanceValue;
  building->enhanceLevel = record.enhanceLevel;
  if (record.buildingLvID != building->buildingLvID) return ConfirmLevel(building, record);
  if (record.status != building->status || record.curHp != building->curHp) ConfirmRepair(building, record);
}

// The list of buildings changes nothing about known buildings, so the results of requests whose answers were lost are
// worked out here.
void MakeUpForLostAnswers(const BuildingsInfo::List& listed) {
  const NetBehaviour* session = NetBehaviour::Instance();
  if (!session) return;
  for (const NetMessage& lost : std::vector(session->Unanswered())) {
    if (!lost.route.starts_with("logic.build")) continue;
    if (auto building = model::Buildings().Find(lost.message.Get<std::string>("buildingGUID")))
      CatchUp(building, listed);
    if (lost.callbackName != "BuildConstruction" || !model::Buildings().allBuildingsLoaded) continue;
    for (const Building& record : listed)
      if (!model::Buildings().Find(record->buildingGUID)) ConfirmPlacement(record);
  }
}

// The hero walks to the building before the request is sent, and the window that gave the order closes then. A
// Construct window that is open when the reply comes belongs to the player's next order, so it stays.
void SettleAndClose(const JsonObject& reply) {
  AnalysisResouce(reply);
  AnalysisItems(reply);
  if (UIWindows::IsVisible(WindowID::Construct)) return Post(UIRoleStatePanel::Show);
  SetUIHide();
}

// FinishedBuilding returns the building if the check says that its job is finished. Otherwise the building's jobs take
// the server's times.
Building FinishedBuilding(const BuildTimeCheckResponse& check) {
  auto building = model::Buildings().Find(check.buildingGUID);
  if (!building || check.ok == 1) return building;
  for (auto& [id, job] : building->progressDict) {
    job->buildLeftTime = check.buildLeftTime;
    job->usedTime = check.usedTime;
  }
  return nullptr;
}

// The server's clock may run ahead of the game's, and the game asks about a site only when the site's time is up. So a
// site that the server lists as finished has no time left.
void AskAboutTheSite(const Building& known, const BuildingNet& record) {
  if (!known || known->IsFinished() || !record.IsFinished()) return;
  for (const auto& job : known->progressDict.Values()) job->buildLeftTime = 0;
}

void ReleaseAllHeroes(const BuildingNet& building) {
  for (const auto& job : building.progressDict.Values()) ReleaseHeroes(*job);
}

}  // namespace

NET_HANDLER(UpdateBuildings, StopWithTip) {
  if (!reply.Has("buildings")) return;
  BuildingsInfo::List listed;
  for (const JsonObject& record : reply.Objects("buildings"))
    listed.push_back(std::make_shared<BuildingNet>(record.As<BuildingNet>()));
  MakeUpForLostAnswers(listed);
  for (const Building& building : listed) {
    AskAboutTheSite(model::Buildings().Find(building->buildingGUID), *building);
    DeriveMaxHP(*building);
    model::Buildings().AddBuilding(building);
  }
}

NET_HANDLER(BuildConstruction, Untested) {
  if (!Proceeds(message, OnError::StopWithTip)) return Post(PlaceAnswer::Refused);
  if (auto record = reply.Get<Building>("building")) ConfirmPlacement(record);
  AnalysisItems(reply);
  if (auto job = reply.Find<BuildingProcessNet>("process")) model::Buildings().UpdateProcess(*job);
}

NET_HANDLER(MoveConstruction, Untested) {
  if (!Proceeds(message, OnError::StopWithTip)) return Post(PlaceAnswer::Refused);
  const auto record = reply.Get<Building>("building");
  if (record && model::Buildings().Find(record->buildingGUID)) ConfirmPlacement(record);
}

NET_HANDLER(UpdateUpgradeOK, StopWithTip) {
  const auto record = reply.Require<BuildingNet>("building");
  if (auto building = model::Buildings().Find(record.buildingGUID)) ConfirmLevel(building, record);
  SettleAndClose(reply);
}

NET_HANDLER(UpdateRepaireOK, StopWithTip) {
  const auto record = reply.Get<BuildingNet>("building");
  if (auto building = model::Buildings().Find(record.buildingGUID)) ConfirmRepair(building, record);
  SettleAndClose(reply);
}

NET_HANDLER(UpdateTearOK, StopWithTip) {
  if (auto building = model::Buildings().Find(reply.Get<std::string>("buildingGUID"))) ConfirmTear(building);
  SettleAndClose(reply);
}

NET_HANDLER(BuildTimeCheckBuilding, Silent) {
  const auto check = reply.As<BuildTimeCheckResponse>();
  auto building = FinishedBuilding(check);
  if (!building) return;
  SetStatus(*building, check.status);
  building->curHp = check.curHp;
}

NET_HANDLER(BuildTimeCheckTearing, Silent) {
  auto building = FinishedBuilding(reply.As<BuildTimeCheckResponse>());
  if (!building) return;
  if (IBuildingFigure* figure = building->BuildGO()) figure->RemoveFromBase();
  Forget(building);
  ReleaseAllHeroes(*building);
}

}  // namespace game
