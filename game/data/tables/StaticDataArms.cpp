// Arms by their kind, badges and emblems by their type.
#include "game/Common.h"
#include "game/data/tables/StaticData.h"
#include "game/data/tables/rows/Arms.h"
#include "game/data/tables/rows/Emblems.h"

namespace game {

const Table<EquipCommonFix>& StaticData::GetEquipCommonFixDic() {
  return Following(equipCommonFixDic, &StaticData::InitEquipCommonFixData);
}

void StaticData::InitEquipCommonFixData() {
  equipCommonFixDic = &AllStaticFix<EquipCommonFix>();
  for (const auto& [id, row] : *equipCommonFixDic) row->armWeaponType = ArmWeaponType::Defense;
}

const Table<WeaponCommonFix>& StaticData::GetWeaponCommonFix() {
  return Following(weaponCommonFixDix, &StaticData::InitWeaponCommonFixData);
}

void StaticData::InitWeaponCommonFixData() {
  weaponCommonFixDix = &AllStaticFix<WeaponCommonFix>();
  for (const auto& [id, row] : *weaponCommonFixDix) row->armWeaponType = ArmWeaponType::Weapon;
}

const ArmIndex& StaticData::GetArmFix() {
  return Following(armFix, &StaticData::InitArmFixData);
}

// Asks the two getters, so that after a change of language their rows are marked before this runs again.
void StaticData::InitArmFixData() {
  ArmIndex index{{ArmWeaponType::Weapon, {}}, {ArmWeaponType::Defense, {}}};
  for (const auto& [id, row] : GetWeaponCommonFix()) index[ArmWeaponType::Weapon].Add(id, row);
  for (const auto& [id, row] : GetEquipCommonFixDic()) index[ArmWeaponType::Defense].Add(id, row);
  Keep(armFix, std::move(index));
}

const BadgeIndex& StaticData::GetBadgeFixData() {
  return Following(badgeFixDic, &StaticData::InitBadgeFixData);
}

void StaticData::InitBadgeFixData() {
  BadgeIndex index;
  for (const auto& [id, row] : AllStaticFix<BadgeFixedData>()) index[BadgeType(row->type)].Add(id, row);
  Keep(badgeFixDic, std::move(index));
}

const EmblemIndex& StaticData::GetEmblemFixData() {
  return Following(emblemFixDic, &StaticData::InitEmblemFixData);
}

void StaticData::InitEmblemFixData() {
  EmblemIndex index;
  for (const auto& [id, row] : AllStaticFix<EmblemFix>()) index[row->EmblemType].Add(id, row);
  Keep(emblemFixDic, std::move(index));
}

}  // namespace game
