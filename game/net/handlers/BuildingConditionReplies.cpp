// A building's condition: the quick repair, the defence door's skill, and damage.
#include "engine/core/Format.h"
#include "game/data/GameData.h"
#include "game/data/heroes/HerosInfo.h"
#include "game/data/player/PlayerInfo.h"
#include "game/data/tables/StaticData.h"
#include "game/data/tables/rows/Account.h"
#include "game/data/tables/rows/Buildings.h"
#include "game/net/handlers/JobSteps.h"
#include "game/net/handlers/SharedReaders.h"

namespace game {
namespace {

// Keeps the condition of known buildings in step with the server. RepairBuildResponse and
// DefenseDoorResponse start a job through StartJob, while UpdateQuickRepaireOK and
// UpdateUpgradeBuildingSkillOK clear the main job's heroes and take over the result. Damage comes
// in as plain records of hit points and status. Each handler looks its building up by GUID and
// leaves an unknown one out, but still files the resources, items, heroes or arms that came along.
constexpr int kRepairedNotice = 1004;

BuildingProcessNet& StartJob(BuildingNet& building, const RepairBuildNet& started) {
  // Level 0 is treated here as DeriveMaxHP treats a building under construction: the maximum comes
  // from the first level.
  if (building.buildingLvID == 0) TakeMaxHPOfFirstLevel(building);
  SetStatus(building, started.building.status);
  building.radiationStatus = started.building.radiationStatus;
  // The result refers to the patched job, so a caller that wants to alter it separately has to
  // copy it, as DefenseDoorResponse does.
  return PatchJob(building, started.process);
}

void AnnounceRepair(const BuildingNet& building) {
  const auto* notice = GameData::Static().StaticFix<MessageCenterFix>(kRepairedNotice);
  const auto* type = GameData::Static().StaticFix<BuildingFix>(building.buildingID);
  // The notice's text is a pattern that takes the building's name. If either table row is missing,
  // nothing is posted.
  if (notice && type) Post(BuildMessageLog::ShowString, Format(notice->value, type->BuildingName));
}

}  // namespace

NET_HANDLER(RepairBuildResponse, StopWithTip) {
  const auto started = reply.As<RepairBuildNet>();
  if (auto building = model::Buildings().Find(started.process.buildingGUID)) StartJob(*building, started);
  AnalysisItems(reply);
}

NET_HANDLER(UpdateQuickRepaireOK, StopWithTip) {
  const auto record = reply.Get<BuildingNet>("building");
  if (auto building = model::Buildings().Find(record.buildingGUID)) {
    ClearHeroAttribute(*building, kMainJob);
    building->curHp = record.curHp;
    building->radiationStatus = record.radiationStatus;
    // The refresh comes after the hit points and the radiation status are set, so that it does not
    // show the old ones.
    SetStatusAndRefresh(building, record.status);
    AnnounceRepair(*building);
  }
  AnalysisResouce(reply);
}

NET_HANDLER(DefenseDoorResponse, StopWithTip) {
  const auto started = reply.As<RepairBuildNet>();
  if (auto building = model::Buildings().Find(started.process.buildingGUID)) {
    // This is a copy. It takes the server's list of heroes, and only UpdateProgress hands it back
    // to the building.
    BuildingProcessNet job = StartJob(*building, started);
    job.heroIdList = started.process.heroIdList;
    building->UpdateProgress(job);
    // WorkStateFor needs the status that StartJob has just set, so the heroes can be sent only
    // now.
    SendToWorkPoints(*building, job, WorkStateFor(building->State()));
  }
  AnalysisResouce(reply);
  AnalysisItems(reply);
  SetUIHide();
}

NET_HANDLER(UpdateUpgradeBuildingSkillOK, StopWithTip) {
  const auto record = reply.Get<BuildingNet>("building");
  if (auto building = model::Buildings().Find(record.buildingGUID)) {
    ClearHeroAttribute(*building, kMainJob);
    building->radiationStatus = record.radiationStatus;
    building->skillLvID = record.skillLvID;
    SetStatusAndRefresh(building, record.status);
  }
  // The server's hero records are read after ClearHeroAttribute, so they have the last word on the
  // heroes.
  model::Heroes().Analysis_Heros(reply);
  AnalysisArms(reply);
}

NET_HANDLER(OnUpdateDefenseGate, StopWithTip) {
  const auto record = reply.Get<BuildingNet>("building");
  auto building = model::Buildings().Find(record.buildingGUID);
  if (!building) return;
  // Only the model changes here; unlike UpdateRadiationHurt, this posts nothing to the building's
  // window.
  building->curHp = record.curHp;
  building->status = record.status;
}

NET_HANDLER(UpdateRadiationHurt, StopWithTip) {
  for (const BuildingNet& record : reply.Get<std::vector<BuildingNet>>("buildings")) {
    auto building = model::Buildings().Find(record.buildingGUID);
    // One unknown building must not stop the rest: if the second of three is unknown, the first
    // and the third are still updated.
    if (!building) continue;
    building->curHp = record.curHp;
    SetStatus(*building, record.status);
    Post(UIBuildInfo::UpdateShow, building);
  }
}

NET_HANDLER(UpdateProgress, Silent) {
  reply.Take("progress", model::Player().progress);
}

}  // namespace game
