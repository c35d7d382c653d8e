#include "game/base/work/BuildingCheck.h"

#include "game/data/Model.h"
#include "game/data/buildings/BuildingsInfo.h"
#include "game/data/depot/Stock.h"
#include "game/data/tables/StaticData.h"
#include "game/data/tables/rows/Buildings.h"

namespace game {

bool BuildingCheck::IsNumLimit(BuildType type) {
  HOOK(&BuildingCheck::IsNumLimit, this, type);
  const auto* row = StaticData::Current().StaticFix<BuildingFix>(int(type));
  return row && int(model::Buildings().GetBuildingsWithType(type).size()) >= row->NumLimit;
}

bool BuildingCheck::IsMeterialEnough(BuildType type) {
  HOOK(&BuildingCheck::IsMeterialEnough, this, type);
  const auto* row = StaticData::Current().StaticFix<BuildingFix>(int(type));
  return row && Stock::CanPay(row->BuildMaterials());
}

}  // namespace game
