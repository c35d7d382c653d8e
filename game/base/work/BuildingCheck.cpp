// BuildingCheck: whether an action may be asked for. The costs are in BuildingCosts.cpp.
#include "game/base/work/BuildingCheck.h"

#include "game/base/work/BuildCI.h"
#include "game/base/work/HeroFacts.h"
#include "game/base/yard/BuildingKind.h"
#include "game/data/Model.h"
#include "game/data/buildings/BuildingsInfo.h"
#include "game/data/depot/Stock.h"
#include "game/data/player/PlayerInfo.h"
#include "game/data/rules/BuildingRules.h"
#include "game/data/rules/Shortage.h"
#include "game/data/tables/StaticData.h"
#include "game/data/tables/rows/Buildings.h"
#include "game/net/requests/BuildingRequests.h"
#include "game/scene/GameScene.h"

namespace game {
namespace {

constexpr int kAllowed = 0, kTooLateInTheDay = 1165, kTooLittleWater = 1167, kTowerIsDown = 1219,
              kMaterialsMissing = 1222, kNotByNight = 1224;

std::shared_ptr<BuildingNet> FinishedTower() {
  const auto towers = model::Buildings().GetFinishBuilding(BuildType::SignalTower);
  return towers.empty() ? nullptr : towers.front();
}

template <class Items>
bool AllInStock(BuildingCheck& check, const Items& items) {
  return std::all_of(items.begin(), items.end(), [&](const ItemInfo& item) { return check.PlayerItemCheck(item); });
}

}  // namespace

int BuildingCheck::IsCanExecute(BuildFunc action, const BuildingNet& building, const ChosenItems& items) {
  HOOK(&BuildingCheck::IsCanExecute, this, action, building, items);
  if (!CheckWater(action, building, items)) return kTooLittleWater;
  if (action == BuildFunc::Make)
    return CheckSignalTowerState(building) ? IsCanMakeCheck(building, items) : kTowerIsDown;
  if (const int tip = IsIdleCheck(building)) return tip;
  return action == BuildFunc::LevelUp ? IsCanLevelUpCheck(building) : kAllowed;
}

int BuildingCheck::IsCanLevelUpCheck(const BuildingNet& building) {
  HOOK(&BuildingCheck::IsCanLevelUpCheck, this, building);
  if (const int tip = IsLevelCheck(building)) return tip;
  if (!IsBuildPoint(building)) return int(rules::Refusal::TooFewBuildPoints);
  return IsLevelUpMeterialEnough(building.buildingLvID) ? kAllowed : kMaterialsMissing;
}

int BuildingCheck::IsCanMakeCheck(const BuildingNet& building, const ChosenItems& items) {
  HOOK(&BuildingCheck::IsCanMakeCheck, this, building, items);
  return isMakeMeterialEngough(building, items) ? kAllowed : kMaterialsMissing;
}

int BuildingCheck::IsLevelCheck(const BuildingNet& building) {
  HOOK(&BuildingCheck::IsLevelCheck, this, building);
  const BuildingLvFix* level = BuildCI::LevelOf(building);
  const auto tower = FinishedTower();
  return int(level ? rules::LevelCap(*level, tower ? tower->BuildingLv() : 0) : rules::Refusal::HighestLevel);
}

int BuildingCheck::IsIdleCheck(const BuildingNet& building) {
  HOOK(&BuildingCheck::IsIdleCheck, this, building);
  const bool jobRuns = std::ranges::any_of(building.progressDict.Values(),
                                           [](const auto& job) { return job->status == BuildingProcessNet::kRunning; });
  if (building.inTaskWork) return int(rules::Refusal::AtWork);
  return int(rules::MayWorkAt(building.Kind(), building.State(), jobRuns));
}

int BuildingCheck::IsResumeCheck(const BuildingNet& building) {
  HOOK(&BuildingCheck::IsResumeCheck, this, building);
  const int busy = IsIdleCheck(building);
  return busy ? busy : int(rules::MayWorkIn(building.State()));
}

int BuildingCheck::WhatBarsUse(const BuildingNet& building) {
  HOOK(&BuildingCheck::WhatBarsUse, this, building);
  return int(building.inTaskWork ? rules::Refusal::AtWork : rules::MayWorkIn(building.State()));
}

int BuildingCheck::WhatBarsHiring(const BuildingNet& workshop) {
  HOOK(&BuildingCheck::WhatBarsHiring, this, workshop);
  constexpr int kNobodyWorksHere = 912, kNoMoreToday = 915;
  const auto& agent = BuildingKind::Of(workshop.Kind()).agent;
  if (!agent) return kNobodyWorksHere;
  if (const int busy = IsResumeCheck(workshop)) return busy;
  if (!heroes::IsFree(agent->heroId)) return kHandsFull;
  return heroes::Record(agent->heroId).GetActivityCout(ActivityType::Oem) < 1 ? kNoMoreToday : kAllowed;
}

int BuildingCheck::CheckFinishTime(BuildFunc action, const BuildingNet& building, const HeroIds& heroes,
                                   const ChosenItems& items) {
  HOOK(&BuildingCheck::CheckFinishTime, this, action, building, heroes, items);
  if (IDExtensions::IsTeachMainBuild(GameScene::CurrentGSID())) return kAllowed;
  const PlayerInfo& player = model::Player();
  if (player.dayType != DayType::Day) return kNotByNight;
  const int seconds = BuildHelper::GetPersonNeedTime(action, building, heroes, items);
  return player.endTime - player.currTime < seconds ? kTooLateInTheDay : kAllowed;
}

int BuildingCheck::CheckResource(ItemType type, int itemID, int count) {
  HOOK(&BuildingCheck::CheckResource, this, type, itemID, count);
  if (Stock::Spendable(type, itemID) >= count) return kAllowed;
  if (type != ItemType::Resource) return int(rules::Refusal::TooFewItems);
  const bool mayBeOwed = itemID > int(RESOURCE::SCORE);  // the server decides how much
  return mayBeOwed ? kAllowed : int(rules::ShortageOf(type, itemID));
}

// MayBeMoved is false while a hero is on the way to the building, so that the hero finds it. Whether a running job
// keeps it in its place, too, depends on its kind. A site always stays where it is being built.
bool BuildingCheck::MayBeMoved(const BuildingNet& building) {
  HOOK(&BuildingCheck::MayBeMoved, this, building);
  if (building.inTaskWork) return false;
  const bool jobMoves = building.IsFinished() && BuildingKind::Of(building.Kind()).jobMoves;
  return jobMoves || building.AgentState() != BuildingProcessNet::kRunning;
}

int BuildingCheck::PointsMissing(const BuildingNet& building) {
  HOOK(&BuildingCheck::PointsMissing, this, building);
  const int needed = ColumnOf(BuildCI::LevelOf(building), &BuildingLvFix::NeedBuildPoint);
  return std::max(0, needed - BuildHelper::GetBuildPoint());
}

bool BuildingCheck::IsBuildPoint(const BuildingNet& building) {
  HOOK(&BuildingCheck::IsBuildPoint, this, building);
  return PointsMissing(building) == 0;
}

bool BuildingCheck::IsLevelUpMeterialEnough(int buildingLvID) {
  HOOK(&BuildingCheck::IsLevelUpMeterialEnough, this, buildingLvID);
  const auto* level = StaticData::Current().StaticFix<BuildingLvFix>(buildingLvID);
  return level && AllInStock(*this, level->LevelUpMaterials());
}

bool BuildingCheck::IsMeterialEnough(BuildType type) {
  HOOK(&BuildingCheck::IsMeterialEnough, this, type);
  const auto* row = StaticData::Current().StaticFix<BuildingFix>(int(type));
  return row && AllInStock(*this, row->BuildMaterials());
}

bool BuildingCheck::isMakeMeterialEngough(const BuildingNet& building, const ChosenItems& items) {
  HOOK(&BuildingCheck::isMakeMeterialEngough, this, building, items);
  if (building.Kind() == BuildType::CrushMachine) return true;
  return AllInStock(*this, GetNeedMeterial(building.Kind(), items).Values());
}

bool BuildingCheck::IsNumLimit(BuildType type) {
  HOOK(&BuildingCheck::IsNumLimit, this, type);
  const auto* row = StaticData::Current().StaticFix<BuildingFix>(int(type));
  const auto isOfType = [type](const JsonObject& ordered) { return ordered.Get<int>("buildingID") == int(type); };
  const auto ordered = std::ranges::count_if(NetRequest::Awaited(BuildConstructionRequest::kRoute.route), isOfType);
  return row && std::ssize(model::Buildings().GetBuildingsWithType(type)) + ordered >= row->NumLimit;
}

bool BuildingCheck::CheckWater(BuildFunc action, const BuildingNet& building, const ChosenItems& items) {
  HOOK(&BuildingCheck::CheckWater, this, action, building, items);
  return Stock::Spendable(IdentityValueType::Water) >= BuildHelper::GetWaterConsume(action, building, items);
}

bool BuildingCheck::CheckEnergy(BuildFunc action, const BuildingNet& building, const HeroIds& heroes,
                                const ChosenItems& items) {
  HOOK(&BuildingCheck::CheckEnergy, this, action, building, heroes, items);
  if (action != BuildFunc::Make) return true;
  const float seconds = float(BuildHelper::GetPersonNeedTime(action, building, heroes, items));
  return Stock::Spendable(IdentityValueType::Energy) >= BuildHelper::GetPersonEnergyConsume(building, seconds);
}

bool BuildingCheck::CheckSignalTowerState(const BuildingNet& building) {
  HOOK(&BuildingCheck::CheckSignalTowerState, this, building);
  const auto tower = FinishedTower();
  return building.Kind() == BuildType::SignalTower || (tower && tower->State() != BuildState::Broken);
}

bool BuildingCheck::IsHpCheck(const BuildingNet& building) {
  HOOK(&BuildingCheck::IsHpCheck, this, building);
  return building.curHp == BuildCI::GetMaxHp(building);
}

bool BuildingCheck::IsNeedRepair(const BuildingNet& building) {
  HOOK(&BuildingCheck::IsNeedRepair, this, building);
  return building.curHp < BuildCI::GetMaxHp(building);
}

bool BuildingCheck::PlayerItemCheck(const ItemInfo& item) {
  HOOK(&BuildingCheck::PlayerItemCheck, this, item);
  return Stock::CanPay(item);
}

void BuildingCheck::LevelUp(BuildType type) {
  HOOK(&BuildingCheck::LevelUp, this, type);
}

void BuildingCheck::Make(const BuildingNet& building) {
  HOOK(&BuildingCheck::Make, this, building);
}

void BuildingCheck::Repair(const BuildingNet& building) {
  HOOK(&BuildingCheck::Repair, this, building);
}

void BuildingCheck::TakeDown(const BuildingNet& building) {
  HOOK(&BuildingCheck::TakeDown, this, building);
}

}  // namespace game
