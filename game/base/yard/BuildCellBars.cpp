// What a building tells the bars over it. The first job is the first in the record's order, which need not be the job
// with process id 1.
#include "game/base/yard/BuildCell.h"
#include "game/data/Model.h"
#include "game/data/buildings/DispelInfo.h"
#include "game/data/heroes/HerosInfo.h"
#include "game/data/tables/StaticData.h"
#include "game/data/tables/rows/BuildType.h"
#include "game/data/tables/rows/Buildings.h"
#include "game/framework/ui/UIWindows.h"

namespace game {

const BuildingLvSpecialFix* BuildCell::Special() const {
  return m_build ? StaticData::Current().StaticFix<BuildingLvSpecialFix>(m_build->buildingLvID) : nullptr;
}

const DispelNet* BuildCell::Tank() const {
  return m_build ? model::Dispel().allDispel.Find(m_build->buildingGUID) : nullptr;
}

Vec3 BuildCell::ScreenPoint() const {
  HOOK_AS("BuildCell.get_ScreenPoint", &BuildCell::ScreenPoint, this);
  const Vec3 middle = cellCollider ? cellCollider->WorldBounds().Center() : Owner().Position();
  return UIWindows::WorldToCanvasPoint(middle + Vec3::Up() * 2);
}

float BuildCell::Progress() const {
  HOOK_AS("BuildCell.get_Progress", &BuildCell::Progress, this);
  const BuildingProcessNet* job = m_build ? m_build->FindProgress(1) : nullptr;
  if (!job) return 0;
  const float length = float(job->buildLeftTime) + float(job->usedTime);
  return length > 0 ? float(job->usedTime) / length : 1;
}

int BuildCell::LeftTime() const {
  HOOK_AS("BuildCell.get_leftTime", &BuildCell::LeftTime, this);
  return m_build && !m_build->progressDict.Empty() ? m_build->progressDict.begin()->second->buildLeftTime : 0;
}

bool BuildCell::LayerHide() const {
  HOOK_AS("BuildCell.get_LayerHide", &BuildCell::LayerHide, this);
  return !m_build || m_build->Kind() == BuildType::DefenseDoor || m_build->progressDict.Empty();
}

int BuildCell::RoleId() const {
  HOOK_AS("BuildCell.get_RoleId", &BuildCell::RoleId, this);
  if (!m_build) return 0;
  for (const auto& [id, job] : m_build->progressDict) {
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

float BuildCell::UsedTime() const {
  HOOK_AS("BuildCell.get_usedTime", &BuildCell::UsedTime, this);
  return waterUsedTime;
}

void BuildCell::UpdateWaterUsedTime() {
  HOOK(&BuildCell::UpdateWaterUsedTime, this);
  if (Special() && Tank() && !WaterLayerHide()) waterUsedTime += 1;
}

void BuildCell::StartUpdateWaterTime() {
  HOOK(&BuildCell::StartUpdateWaterTime, this);
  waterUsedTime = 0;
}

// The tables and records that a cell reads, as scripts know them.
struct CellSources {
  static const Table<BuildingLvSpecialFix>& get_BuildLvSpecialDic(const BuildCell&) {
    return StaticData::Current().AllStaticFix<BuildingLvSpecialFix>();
  }
  static DispelInfo& get_DispelInfo(const BuildCell&) { return model::Dispel(); }
};
const bool kCellSourcesExposed =
    script::Expose<&CellSources::get_BuildLvSpecialDic, &CellSources::get_DispelInfo>("BuildCell");

}  // namespace game
