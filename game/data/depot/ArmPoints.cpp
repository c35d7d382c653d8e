/*
 * Rates an arm by its two main abilities against the Level_Five row of the same family. The search
 * stays within the table of the arm's own kind, and FamilyOf narrows it further.
 */
#include "game/data/depot/ArmPoints.h"

#include "game/data/GameData.h"
#include "game/data/tables/StaticData.h"

namespace game {
namespace {

// FamilyOf tells bat, axe and knife apart, and boots, vest and gloves.
int FamilyOf(const ArmCommonFix& row) {
  // The row's real class decides which field names the family. A row of neither class gets 0.
  if (const auto* weapon = dynamic_cast<const WeaponCommonFix*>(&row)) return int(weapon->WeaponType);
  const auto* gear = dynamic_cast<const EquipCommonFix*>(&row);
  return gear ? int(gear->EquipType) : 0;
}

}  // namespace

int PointsOf(const ArmData& arm, const ArmCommonFix& row) {
  const Table<ArmCommonFix>* all = StaticData::Current().GetArmFix().Find(arm.armType);
  if (!all) return 0;
  for (const auto& [id, best] : *all) {
    if (best->Level != ArmLevelType::Level_Five || FamilyOf(*best) != FamilyOf(row)) continue;
    const float most = float(best->AbilityCount1 + best->AbilityCount2);
    // This keeps the division below from a zero divisor; the result is then 0.
    if (most <= 0) break;
    return int((float(row.AbilityCount1) / most * arm.armValue1 + float(row.AbilityCount2) / most * arm.armValue2) *
               100);
  }
  return 0;
}

}  // namespace game
