// What the workshops take in one order, and what plot, pump and tower bring in.
#pragma once

#include "game/data/rules/Strength.h"
#include "game/data/tables/rows/Facilities.h"
#include "game/data/tables/rows/Items.h"

namespace game::rules {

inline constexpr int kMostInAnOrder = 100;                           // of one product
inline constexpr int kPlainQuality = 1001, kImprovedQuality = 1002;  // rows of WeaponQualityFixedData
inline constexpr int kPlantingPositions = 16;
inline constexpr int kHoursOfADay = 24;

// What is used up of so many where the craft saves that percentage. Sum an order first: the result is rounded up.
constexpr int UsedOf(int count, int savedPercent) {
  return (count * (100 - savedPercent) + 99) / 100;
}

// A crop is picked once every GrowInterval, until its GrowTime is over.
constexpr int PickingsOf(const Item_18SeFix& seed) {
  if (seed.GrowInterval <= 0) return seed.GrowTime > 0;
  return (seed.GrowTime + seed.GrowInterval - 1) / seed.GrowInterval;
}

// What one picking brings is the sum of these three.
inline float CropOfGrade(const OfflineBuildingFixedData& plot, int grade) {
  return plot.GetBaseEffectWithLv_f(grade) / 10;
}
constexpr float CropOfStrength(int enhanceValue) {
  return float(enhanceValue) / 10 / kStrengthUnit;
}
constexpr int CropOfSeed(const Item_18SeFix& seed) {
  return seed.FieldBonusAmount / 1000;
}

constexpr int FuelADay(const TowerFixedData& tower) {
  return tower.BasicOutput / 100 * kHoursOfADay;
}

}  // namespace game::rules
