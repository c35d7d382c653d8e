// A building's place on the grid, and the land that a purifier cleans.
#include "game/base/yard/BuildCell.h"
#include "game/base/yard/BuildSceneMapGaEv.h"
#include "game/data/Model.h"
#include "game/data/buildings/BuildingsInfo.h"
#include "game/data/rules/Ground.h"
#include "game/data/tables/StaticData.h"
#include "game/data/tables/rows/BuildType.h"
#include "game/data/tables/rows/Buildings.h"
#include "game/scene/GameScene.h"

namespace game {
namespace {

Footprint CellsOf(const rules::Area& area, Int2 center) {
  return {center, {area.minX, area.maxX}, {area.minZ, area.maxZ}};
}

bool IsBusy(BuildState state) {
  return state == BuildState::Building || state == BuildState::LevelUping || state == BuildState::Repairing ||
         state == BuildState::Making;
}

}  // namespace

void BuildCell::TakeType(const BuildingFix& type) {
  buildingID = BuildType(type.BuildingID);
  needPurifyLand = rules::NeedsPurifiedLand(type);
  const Footprint cells = CellsOf(rules::FootprintOf(type), node);
  width = cells.width;
  depth = cells.depth;
}

void BuildCell::MoveTo(Int2 cell) {
  node = cell;
  const BuildSceneMap* map = BuildSceneMap::map();
  if (const GridNode* ground = map ? map->GetNodeGrid(map->NearNode(cell)) : nullptr)
    Owner().SetPosition(ground->nodePosition);
}

void BuildCell::Turn(int quarters) {
  rotateRate = quarters;
  if (quarters >= 0 && quarters < 4) Owner().SetRotation(Quat::Euler({0, 90.f * float(quarters), 0}));
}

Footprint BuildCell::TurnedFootprint() const {
  const Ref<BuildSceneMap> map = BuildSceneMap::map();
  const std::vector<Int2> ranges = map->CenterRotate(width, depth, rotateRate);
  return {node, ranges.at(0), ranges.at(1)};
}

void BuildCell::Occupy(const std::string& guid) {
  const Footprint place = TurnedFootprint();
  BuildSceneMap::map()->OccupyConstructedNode(place.center, place.width, place.depth, guid);
  occupies_ = true;
  Purify();
}

// A building that is being moved holds no cells, so Release must not free the cells below it, which other buildings may
// hold.
void BuildCell::Release() {
  if (!std::exchange(occupies_, false)) return;
  const Footprint place = TurnedFootprint();
  BuildSceneMap::map()->ReleaseConstructedNode(place.center, place.width, place.depth);
  StopPurifying();
}

void BuildCell::TakePlaceOf(const BuildCell& old) {
  buildingID = old.buildingID;
  needPurifyLand = old.needPurifyLand;
  width = old.width;
  depth = old.depth;
  occupies_ = old.occupies_;
  Turn(old.rotateRate);
  MoveTo(old.node);
}

void BuildCell::RemoveFromBase() {
  if (BuildSceneMap* map = BuildSceneMap::map()) map->build->Remove(*this, 0);
}

// In the motel a purifier cleans the land around it from the day it is finished. A lesson decides that by itself.
void BuildCell::Purify() {
  StopPurifying();
  const bool cleans = buildingID == BuildType::RadiationMachine && occupies_ && state_ > BuildState::Building;
  if (!cleans || !Special() || !IDExtensions::IsMainBuild(GameScene::CurrentGSID())) return;
  purified_ = CellsOf(rules::PurifiedBy(*Special()), node);
  BuildSceneMap::map()->PurifyNode(purified_->center, purified_->width, purified_->depth, true);
}

void BuildCell::StopPurifying() {
  const std::optional<Footprint> land = std::exchange(purified_, std::nullopt);
  if (BuildSceneMap* map = BuildSceneMap::map(); map && land)
    map->PurifyNode(land->center, land->width, land->depth, false);
}

void BuildCell::SetDispelRange(int buildingLvID) {
  HOOK(&BuildCell::SetDispelRange, this, buildingLvID);
  const auto* level = StaticData::Current().StaticFix<BuildingLvSpecialFix>(buildingLvID);
  if (!level) return;
  const float side = float(2 * level->DispelRange + 1);
  for (const char* path : {"BuildState/WaitBuild/DispelRange", "BuildState/Building/DispelRange"}) {
    if (Object* range = Owner().FindChild(path)) range->SetLocalScale({side, side, 1});
  }
}

// A building that is yet to be built always shows its plan, which is the look of the state WaitBuild.
void BuildCell::ShowPlan(bool shown) {
  if (m_build) SetDispelRange(m_build->buildingLvID);
  if (Object* plan = Owner().FindChild("BuildState/WaitBuild"))
    plan->SetActive(shown || state_ == BuildState::WaitBuild);
}

bool BuildCell::CanTear() const {
  HOOK(&BuildCell::CanTear, this);
  const BuildSceneMap* map = BuildSceneMap::map();
  if (buildingID != BuildType::RadiationMachine || !Special() || !map) return true;
  const Footprint land = CellsOf(rules::PurifiedBy(*Special()), node);
  for (const std::string& guid : map->GetSpaceBuildingGUID(land.center, land.width, land.depth)) {
    const auto other = model::Buildings().Find(guid);
    if (other && other->Kind() != BuildType::RadiationMachine && IsBusy(other->State())) return false;
  }
  return true;
}

}  // namespace game
