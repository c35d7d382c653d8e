#include "game/facilities/strengthen/FacilityModel.h"

#include "game/data/Model.h"
#include "game/data/buildings/BuildingsInfo.h"
#include "game/data/buildings/Strengthening.h"
#include "game/data/depot/Stock.h"
#include "game/data/player/PlayerInfo.h"
#include "game/data/tables/ConfigExtensions.h"

namespace game {

std::shared_ptr<BuildingNet> FacilityModel::Building() const {
  return model::Buildings().Find(buildingGUID);
}

const BuildingNet& FacilityModel::Record() const {
  static const BuildingNet kNone;
  const auto building = Building();
  return building ? *building : kNone;
}

const OfflineBuildingFixedData& FacilityModel::Row() const {
  static const OfflineBuildingFixedData kNone{};
  const auto* row = StaticData::Current().StaticFix<OfflineBuildingFixedData>(buildingID);
  return row ? *row : kNone;
}

int FacilityModel::BuildingLV() const {
  HOOK_AS("FacilityModel.get_BuildingLV", &FacilityModel::BuildingLV, this);
  return Record().BuildingLv();
}

int FacilityModel::buildingRate() const {
  HOOK_AS("FacilityModel.get_buildingRate", &FacilityModel::buildingRate, this);
  return Record().BuuildingPoint();
}

TrainBuildingState FacilityModel::BuildingState() const {
  HOOK_AS("FacilityModel.get_BuildingState", &FacilityModel::BuildingState, this);
  const int status = Record().AgentState();
  if (status == BuildingProcessNet::kRunning) return TrainBuildingState::Using;
  return status == BuildingProcessNet::kPaused ? TrainBuildingState::Suspend : TrainBuildingState::Idle;
}

int FacilityModel::CurrEnhanceLv() const {
  HOOK_AS("FacilityModel.get_CurrEnhanceLv", &FacilityModel::CurrEnhanceLv, this);
  return Record().enhanceLevel;
}

int FacilityModel::CurrEnhance() const {
  HOOK_AS("FacilityModel.get_CurrEnhance", &FacilityModel::CurrEnhance, this);
  return Record().enhance;
}

int FacilityModel::CurrMaxEnhance() const {
  HOOK_AS("FacilityModel.get_CurrMaxEnhance", &FacilityModel::CurrMaxEnhance, this);
  return Row().GetLimitWithLv(CurrEnhanceLv());
}

float FacilityModel::BaseEffectValue() const {
  HOOK_AS("FacilityModel.get_BaseEffect1Value", &FacilityModel::BaseEffectValue, this);
  return Row().GetBaseEffectWithLv_f(CurrEnhanceLv());
}

float FacilityModel::StrengthenEffectValue() const {
  HOOK_AS("FacilityModel.get_StrengthenEffect1Value", &FacilityModel::StrengthenEffectValue, this);
  return float(Record().enhanceValue) / rules::kStrengthUnit;
}

float FacilityModel::GainOfStep() const {
  if (RisesByWholeGrades()) return GainOfGrade();
  return InItsUnit(float(rules::GainOfStep(Row(), StrengthOf(Record())).value) / rules::kStrengthUnit);
}

float FacilityModel::GainOfGrade() const {
  const int grade = CurrEnhanceLv();
  if (grade >= kTopGrade) return 0;
  const float gain = Row().GetBaseEffectWithLv_f(grade + 1) - Row().GetBaseEffectWithLv_f(grade);
  return InItsUnit(std::round(gain * 100) / 100);  // the table has hundredths
}

int FacilityModel::needConsume() const {
  HOOK_AS("FacilityModel.get_needConsume", &FacilityModel::needConsume, this);
  return rules::PriceOfStep(Row(), CurrEnhanceLv());
}

int FacilityModel::NextLvCostResources() const {
  HOOK_AS("FacilityModel.get_NextLvCostResources", &FacilityModel::NextLvCostResources, this);
  return rules::PriceOfGrade(Row(), CurrEnhanceLv());
}

int FacilityModel::CurrSourceValue() const {
  HOOK_AS("FacilityModel.get_CurrSourceValue", &FacilityModel::CurrSourceValue, this);
  return Stock::Count(RESOURCEExtensions::ReturnIdentityValueType(terms.currency));
}

void FacilityModel::SetCurrSourceValue(int value) {
  HOOK(&FacilityModel::SetCurrSourceValue, this, value);
  model::Player().currAssestsData.Set(RESOURCEExtensions::ReturnIdentityValueType(terms.currency), value);
}

DeskStrengthenState FacilityModel::GetStrengthenState() const {
  HOOK(&FacilityModel::GetStrengthenState, this);
  const int stepsADay = ConfigExtensions::Value<int>(terms.stepsADay);
  switch (rules::MayStrengthen(StrengthOf(Record()), Record().enhanceTimes, stepsADay)) {
    case rules::Refusal::None:
      return DeskStrengthenState::IsPass;
    case rules::Refusal::HighestLevel:
      return DeskStrengthenState::ArrivedMax;
    case rules::Refusal::EnoughForToday:
      return DeskStrengthenState::Limit;
    default:
      return DeskStrengthenState::NeedUpLv;
  }
}

StrengthenLvUpState FacilityModel::GetStrengthenLvUpState() const {
  HOOK(&FacilityModel::GetStrengthenLvUpState, this);
  if (!Building()) return StrengthenLvUpState::NotPass;
  switch (rules::MayRaiseGrade(StrengthOf(Record()))) {
    case rules::Refusal::None:
      return StrengthenLvUpState::IsPass;
    case rules::Refusal::HighestLevel:
      return StrengthenLvUpState::ArrivedMax;
    case rules::Refusal::NotNow:
      return StrengthenLvUpState::NotPass;
    default:
      return StrengthenLvUpState::NeedUpLv;
  }
}

TYPES(TrainBuildingState, DeskStrengthenState, StrengthenLvUpState);

}  // namespace game
