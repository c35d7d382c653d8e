// What the workshops need for one order, and what plot, pump and tower produce.
#pragma once

#include "game/data/rules/Strength.h"
#include "game/data/tables/rows/Facilities.h"
#include "game/data/tables/rows/Items.h"

namespace game::rules {

inline constexpr int kMostInAnOrder = 100;                           // of one product
inline constexpr int kPlainQuality = 1001, kImprovedQuality = 1002;  // rows of WeaponQualityFixedData
inline constexpr int kPlantingPositions = 16;
inline constexpr int kHoursOfADay = 24;

// UsedOf returns how many of `count` are used up if the craft saves `savedPercent`. It rounds up, so add up an order
// before calling it.
constexpr int UsedOf(int count, int savedPercent) {
  return (count * (100 - savedPercent) + 99) / 100;
}

// UsedUp returns what an order takes of its materials. It is not for crushing, which saves nothing, because its
// materials are the very things to be crushed.
template <class Materials>
Materials UsedUp(Materials materials, int savedPercent) {
  for (ItemInfo& material : materials) material.itemCount = UsedOf(material.itemCount, savedPercent);
  return materials;
}

// PickingsOf: a crop is picked once every GrowInterval, until its GrowTime is over.
constexpr int PickingsOf(const Item_18SeFix& seed) {
  if (seed.GrowInterval <= 0) return seed.GrowTime > 0;
  return (seed.GrowTime + seed.GrowInterval - 1) / seed.GrowInterval;
}

// One picking brings the sum of CropOfGrade, CropOfStrength and CropOfSeed.
inline float CropOfGrade(const OfflineBuildingFixedData& plot, int grade) {
  return plot.GetBaseEffectWithLv_f(grade) / 10;
}
constexpr float CropOfStrength(int enhanceValue) {
  return float(enhanceValue) / 10 / kStrengthUnit;
}
constexpr int CropOfSeed(const Item_18SeFix& seed) {
  return seed.FieldBonusAmount / 1000;
}
inline float CropOfPicking(const OfflineBuildingFixedData& plot, int grade, int enhanceValue,
                           const Item_18SeFix& seed) {
  return CropOfGrade(plot, grade) + CropOfStrength(enhanceValue) + float(CropOfSeed(seed));
}

constexpr int FuelADay(const TowerFixedData& tower) {
  return tower.BasicOutput / 100 * kHoursOfADay;
}

}  // namespace game::rules
