#include "game/data/buildings/Strengthening.h"

#include "game/data/Model.h"
#include "game/data/buildings/BuildingsInfo.h"
#include "game/data/tables/ConfigExtensions.h"
#include "game/data/tables/StaticData.h"

namespace game {

rules::Strength StrengthOf(const BuildingNet& facility) {
  const auto* row = StaticData::Current().StaticFix<OfflineBuildingFixedData>(facility.buildingID);
  return {.isDesk = facility.Kind() == BuildType::Desk,
          .grade = facility.enhanceLevel,
          .progress = facility.enhance,
          .limit = row ? row->GetLimitWithLv(facility.enhanceLevel) : 0,
          .buildingLevel = facility.BuildingLv(),
          .towerLevel = model::Buildings().SignalTowerLevel()};
}

bool CanBeStrengthenedToday(const BuildingNet& building) {
  const rules::StrengthTerms* terms = rules::StrengthTermsOf(building.buildingID);
  if (!terms || !building.IsFinished()) return false;
  const int stepsADay = ConfigExtensions::Value<int>(terms->stepsADay);
  const rules::Strength now = StrengthOf(building);
  const rules::Refusal no = rules::MayStrengthen(now, building.enhanceTimes, stepsADay);
  const bool isFull = no == rules::Refusal::NotNow;
  return no == rules::Refusal::None ||
         (isFull && building.enhanceTimes < stepsADay && rules::MayRaiseGrade(now) == rules::Refusal::None);
}

}  // namespace game
