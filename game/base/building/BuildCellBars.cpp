// What a building tells the bars over it. "The first job" is by the record's order, which need not be job 1.
#include "game/base/building/BuildCell.h"
#include "game/data/Model.h"
#include "game/data/buildings/DispelInfo.h"
#include "game/data/heroes/HerosInfo.h"
#include "game/data/tables/StaticData.h"
#include "game/data/tables/rows/Buildings.h"
#include "game/framework/ui/UIWindows.h"

namespace game {

const BuildingLvSpecialFix* BuildCell::Special() const {
  return build_ ? StaticData::Current().StaticFix<BuildingLvSpecialFix>(build_->buildingLvID) : nullptr;
}

const DispelNet* BuildCell::Tank() const {
  return build_ ? model::Dispel().allDispel.Find(build_->buildingGUID) : nullptr;
}

Vec3 BuildCell::ScreenPoint() const {
  HOOK_AS("BuildCell.get_ScreenPoint", &BuildCell::ScreenPoint, this);
  const Vec3 middle = cellCollider ? cellCollider->WorldBounds().Center() : Owner().Position();
  return UIWindows::WorldToCanvasPoint(middle + Vec3::Up() * 2);
}

float BuildCell::Progress() const {
  HOOK_AS("BuildCell.get_Progress", &BuildCell::Progress, this);
  const BuildingProcessNet* job = build_ ? build_->FindProgress(1) : nullptr;
  if (!job) return 0;
  const float length = float(job->buildLeftTime) + float(job->usedTime);
  return length > 0 ? float(job->usedTime) / length : 1;
}

int BuildCell::LeftTime() const {
  HOOK_AS("BuildCell.get_leftTime", &BuildCell::LeftTime, this);
  return build_ && !build_->progressDict.Empty() ? build_->progressDict.begin()->second->buildLeftTime : 0;
}

bool BuildCell::LayerHide() const {
  HOOK_AS("BuildCell.get_LayerHide", &BuildCell::LayerHide, this);
  return !build_ || build_->Kind() == BuildType::DefenseDoor || build_->progressDict.Empty();
}

int BuildCell::RoleId() const {
  HOOK_AS("BuildCell.get_RoleId", &BuildCell::RoleId, this);
  if (!build_) return 0;
  for (const auto& [id, job] : build_->progressDict) {
    if (!job->heroIdList.empty()) return model::Heroes().GetHeroIdFromGUID(job->heroIdList.front());
  }
  return 0;
}

float BuildCell::WaterProgress() const {
  HOOK_AS("BuildCell.get_WaterProgress", &BuildCell::WaterProgress, this);
  const BuildingLvSpecialFix* pump = Special();
  const DispelNet* tank = Tank();
  return pump && tank && pump->MaxFuel > 0 ? 1 - float(tank->fuel) / float(pump->MaxFuel) : 0;
}

bool BuildCell::WaterLayerHide() const {
  HOOK_AS("BuildCell.get_WaterLayerHide", &BuildCell::WaterLayerHide, this);
  return state_ != BuildState::Making;
}

void BuildCell::UpdateWaterUsedTime() {
  HOOK(&BuildCell::UpdateWaterUsedTime, this);
  if (Special() && Tank() && !WaterLayerHide()) waterUsedTime += 1;
}

void BuildCell::StartUpdateWaterTime() {
  HOOK(&BuildCell::StartUpdateWaterTime, this);
  waterUsedTime = 0;
}

}  // namespace game
