#include "game/data/buildings/BuildingsInfo.h"

#include "game/Common.h"
#include "game/data/heroes/HeroRecords.h"
#include "game/data/rules/GuestRules.h"
#include "game/data/rules/Strength.h"

namespace game {

BuildingsInfo::BuildingsInfo() {
  HOOK_NEW();
  timers_.Attach(TimerAction::OneSecondRealtime, [this] { OneSecond(); });
}

void BuildingsInfo::ClearFields() {
  HOOK(&BuildingsInfo::ClearFields, this);
  timers_.Detach();
}

void BuildingsInfo::AddBuilding(const std::shared_ptr<BuildingNet>& building) {
  HOOK(&BuildingsInfo::AddBuilding, this, building);
  if (building) allBuildings.Add(building->buildingGUID, building);
}

std::shared_ptr<BuildingNet> BuildingsInfo::Place(const std::shared_ptr<BuildingNet>& record) {
  HOOK(&BuildingsInfo::Place, this, record);
  AddBuilding(record);
  const auto building = Find(record->buildingGUID);
  building->TakePlaceOf(*record);
  return building;
}

std::shared_ptr<BuildingNet> BuildingsInfo::Find(const std::string& guid) const {
  return allBuildings.Get(guid);
}

void BuildingsInfo::UpdateProcess(const BuildingProcessNet& job) {
  HOOK(script::overload<void(const BuildingProcessNet&)>(&BuildingsInfo::UpdateProcess), this, job);
  if (auto building = Find(job.buildingGUID)) building->UpdateProgress(job);
}

void BuildingsInfo::UpdateProcess(const std::vector<BuildingProcessNet>& jobs) {
  HOOK(script::overload<void(const std::vector<BuildingProcessNet>&)>(&BuildingsInfo::UpdateProcess), this, jobs);
  for (const BuildingProcessNet& job : jobs) UpdateProcess(job);
}

void BuildingsInfo::RemoveProcess(const BuildingProcessNet& job) {
  HOOK(&BuildingsInfo::RemoveProcess, this, job);
  if (auto building = Find(job.buildingGUID)) building->RemoveProgress(job.processID);
}

BuildingsInfo::List BuildingsInfo::GetBuildingsWithType(BuildType type) const {
  HOOK(&BuildingsInfo::GetBuildingsWithType, this, type);
  List found;
  for (const auto& [guid, building] : allBuildings)
    if (building->Kind() == type) found.push_back(building);
  return found;
}

BuildingsInfo::List BuildingsInfo::GetFinishBuildingsWithType(BuildType type) const {
  HOOK(&BuildingsInfo::GetFinishBuildingsWithType, this, type);
  List found = GetBuildingsWithType(type);
  std::erase_if(found, [](const auto& building) { return !building->IsFinished(); });
  return found;
}

BuildingsInfo::List BuildingsInfo::GetFinishBuilding(BuildType type) const {
  HOOK(&BuildingsInfo::GetFinishBuilding, this, type);
  return GetFinishBuildingsWithType(type);
}

std::shared_ptr<BuildingNet> BuildingsInfo::LastOfType(BuildType type) const {
  List found = GetBuildingsWithType(type);
  return found.empty() ? nullptr : found.back();
}

std::shared_ptr<BuildingNet> BuildingsInfo::GetSignalTower() const {
  HOOK(&BuildingsInfo::GetSignalTower, this);
  return LastOfType(BuildType::SignalTower);
}

std::shared_ptr<BuildingNet> BuildingsInfo::GetDefenseDoor() const {
  HOOK(&BuildingsInfo::GetDefenseDoor, this);
  return LastOfType(BuildType::DefenseDoor);
}

int BuildingsInfo::SignalTowerLevel() const {
  HOOK(&BuildingsInfo::SignalTowerLevel, this);
  auto tower = GetSignalTower();
  return tower ? tower->BuildingLv() : 0;
}

int BuildingsInfo::GetDefenceDoorHpPercentage() const {
  HOOK(&BuildingsInfo::GetDefenceDoorHpPercentage, this);
  auto door = GetDefenseDoor();
  return door ? rules::HealthPercent(door->curHp, door->MaxHP()) : 0;
}

void BuildingsInfo::UpdatAccumulatedBuildEnhanceLimite(const HeroActivityNet& activity) {
  HOOK(&BuildingsInfo::UpdatAccumulatedBuildEnhanceLimite, this, activity);
  for (const rules::StrengthTerms& terms : rules::kStrengthTerms)
    if (terms.activity == activity.activityType)
      SetBuidingEnhanceWithBuildingType(terms.building, activity.accumulated);
}

void BuildingsInfo::SetBuidingEnhanceWithBuildingType(BuildType type, int count) {
  HOOK(&BuildingsInfo::SetBuidingEnhanceWithBuildingType, this, type, count);
  for (const auto& building : GetBuildingsWithType(type)) building->enhanceTimes = count;
}

void BuildingsInfo::OneSecond() {
  HOOK(&BuildingsInfo::OneSecond, this);
  for (auto& [guid, building] : allBuildings)
    for (auto& [id, job] : building->progressDict)
      if (job->status == BuildingProcessNet::kRunning) CountDown(job->buildLeftTime, job->usedTime);
}

TYPES(BuildingsInfo);

}  // namespace game
