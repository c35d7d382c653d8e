// How far the five facilities may be strengthened, and what it brings. A few steps a day fill the bar of a grade; a
// full bar is raised to the next grade. The desk has no bar: each of its steps is a whole grade.
#pragma once

#include "game/data/rules/Refusal.h"
#include "game/data/tables/rows/BuildType.h"
#include "game/data/tables/rows/Config.h"
#include "game/data/tables/rows/Facilities.h"
#include "game/data/tables/rows/IdentityValueType.h"

namespace game::rules {

inline constexpr int kTopStrength = 5;         // the highest grade
inline constexpr float kStrengthUnit = 10000;  // of a building's `enhanceValue`

// StrengthTerms are the terms on which a kind of building is strengthened.
struct StrengthTerms {
  BuildType building{};
  int activity = 0;  // the number of the activity that counts the day's steps
  Config stepsADay{};
  RESOURCE currency{};
};
inline constexpr StrengthTerms kStrengthTerms[] = {
    {BuildType::VegetationPool, 5, Config::VegetationPoolEnhanceTimesLimit, RESOURCE::FUEL},
    {BuildType::Training, 6, Config::TrainEnhanceTimesLimit, RESOURCE::FUEL},
    {BuildType::WaterPump, 7, Config::WaterPumpEnhanceTimesLimit, RESOURCE::FUEL},
    {BuildType::TreatMent, 8, Config::TreatMentEnhanceTimesLimit, RESOURCE::FUEL},
    {BuildType::Desk, 9, Config::DeskEnhanceTimesLimit, RESOURCE::PB}};

constexpr const StrengthTerms* StrengthTermsOf(int building) {  // a BuildType
  for (const StrengthTerms& terms : kStrengthTerms)
    if (int(terms.building) == building) return &terms;
  return nullptr;
}

// PriceOfGrade and PriceOfStep are in the currency of StrengthTerms.
inline int PriceOfGrade(const OfflineBuildingFixedData& facility, int grade) {
  return facility.GetLevelUpItemWithLv(grade);
}
inline int PriceOfStep(const OfflineBuildingFixedData& facility, int grade) {
  if (facility.BuildingID == int(BuildType::Desk)) return PriceOfGrade(facility, grade);
  return facility.BuildingID == int(BuildType::VegetationPool) ? facility.NeedItemCount
                                                               : facility.GetNeedItemWithLv(grade);
}

struct Strength {
  bool isDesk = false;
  int grade = 1;
  int progress = 0, limit = 0;  // the bar of this grade
  int buildingLevel = 0, towerLevel = 0;
};

// GradeCap: the grade of a facility cannot rise above the facility's level; that of the desk cannot rise above the
// signal tower's.
constexpr Refusal GradeCap(const Strength& now) {
  if (now.grade >= kTopStrength) return Refusal::HighestLevel;
  if (now.isDesk) return now.grade < now.towerLevel ? Refusal::None : Refusal::TowerTooLow;
  return now.grade < now.buildingLevel ? Refusal::None : Refusal::LevelTooLow;
}

// MayStrengthen says whether one more step may be made, MayRaiseGrade whether a full bar may be raised. The price is
// checked after that.
constexpr Refusal MayStrengthen(const Strength& now, int stepsToday, int stepsADay) {
  if (now.isDesk) {
    if (const Refusal cap = GradeCap(now); cap != Refusal::None) return cap;
  } else if (now.progress >= now.limit) {
    return now.grade >= kTopStrength ? Refusal::HighestLevel : Refusal::NotNow;
  }
  return stepsToday < stepsADay ? Refusal::None : Refusal::EnoughForToday;
}
constexpr Refusal MayRaiseGrade(const Strength& now) {
  return now.grade < kTopStrength && now.progress < now.limit ? Refusal::NotNow : GradeCap(now);
}

// GainOfStep is what one step adds to the bar, and to a building's `enhanceValue`. The desk has neither.
struct StepGain {
  int progress = 0, value = 0;
};
inline StepGain GainOfStep(const OfflineBuildingFixedData& facility, const Strength& now) {
  if (now.isDesk) return {};
  const int progress = std::min(now.limit - now.progress, facility.GetProgressEachEnhanceWithLv(now.grade));
  return {progress, progress * facility.GetTransferWithLv(now.grade)};
}

// StrengthEffect multiplies what a session of care brings, and what the pump produces.
inline float StrengthEffect(const OfflineBuildingFixedData& facility, int grade, int enhanceValue) {
  return facility.GetBaseEffectWithLv_f(grade) + float(enhanceValue) / kStrengthUnit;
}

}  // namespace game::rules
