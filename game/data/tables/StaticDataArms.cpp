// StaticData's indexes of arms by their kind, and of badges and emblems by their type.
#include "game/Common.h"
#include "game/data/tables/StaticData.h"
#include "game/data/tables/rows/Arms.h"
#include "game/data/tables/rows/Emblems.h"

namespace game {

const Table<EquipCommonFix>& StaticData::GetEquipCommonFixDic() {
  HOOK(&StaticData::GetEquipCommonFixDic, this);
  return Following(equipCommonFixDic, &StaticData::InitEquipCommonFixData);
}

void StaticData::InitEquipCommonFixData() {
  HOOK(&StaticData::InitEquipCommonFixData, this);
  equipCommonFixDic = &AllStaticFix<EquipCommonFix>();
  for (const auto& [id, row] : *equipCommonFixDic) row->armWeaponType = ArmWeaponType::Defense;
}

const Table<WeaponCommonFix>& StaticData::GetWeaponCommonFix() {
  HOOK(&StaticData::GetWeaponCommonFix, this);
  return Following(weaponCommonFixDix, &StaticData::InitWeaponCommonFixData);
}

void StaticData::InitWeaponCommonFixData() {
  HOOK(&StaticData::InitWeaponCommonFixData, this);
  weaponCommonFixDix = &AllStaticFix<WeaponCommonFix>();
  for (const auto& [id, row] : *weaponCommonFixDix) row->armWeaponType = ArmWeaponType::Weapon;
}

const ArmIndex& StaticData::GetArmFix() {
  HOOK(&StaticData::GetArmFix, this);
  return Following(armFix, &StaticData::InitArmFixData);
}

// InitArmFixData calls the two getters, so that after a change of language their rows are marked before this runs
// again.
void StaticData::InitArmFixData() {
  HOOK(&StaticData::InitArmFixData, this);
  ArmIndex index{{ArmWeaponType::Weapon, {}}, {ArmWeaponType::Defense, {}}};
  for (const auto& [id, row] : GetWeaponCommonFix()) index[ArmWeaponType::Weapon].Add(id, row);
  for (const auto& [id, row] : GetEquipCommonFixDic()) index[ArmWeaponType::Defense].Add(id, row);
  Keep(armFix, std::move(index));
}

const BadgeIndex& StaticData::GetBadgeFixData() {
  HOOK(&StaticData::GetBadgeFixData, this);
  return Following(badgeFixDic, &StaticData::InitBadgeFixData);
}

void StaticData::InitBadgeFixData() {
  HOOK(&StaticData::InitBadgeFixData, this);
  BadgeIndex index;
  for (const auto& [id, row] : AllStaticFix<BadgeFixedData>()) index[BadgeType(row->type)].Add(id, row);
  Keep(badgeFixDic, std::move(index));
}

const EmblemIndex& StaticData::GetEmblemFixData() {
  HOOK(&StaticData::GetEmblemFixData, this);
  return Following(emblemFixDic, &StaticData::InitEmblemFixData);
}

void StaticData::InitEmblemFixData() {
  HOOK(&StaticData::InitEmblemFixData, this);
  EmblemIndex index;
  for (const auto& [id, row] : AllStaticFix<EmblemFix>()) index[row->EmblemType].Add(id, row);
  Keep(emblemFixDic, std::move(index));
}

}  // namespace game
