// Rows of the weapons and gear that the player owns, and of their rarities.
#pragma once

#include "game/data/tables/rows/ArmTypes.h"
#include "game/data/tables/rows/StaticFix.h"

namespace game {

struct ArmCommonFix : StaticFix {
  ArmWeaponType armWeaponType{};  // set by StaticData's arm indexes, whatever the file has
  int ID = 0;
  std::string Name{};
  ArmLevelType Level{};
  ArmAbilityType AbilityType1{};
  int AbilityCount1 = 0;
  ArmAbilityType AbilityType2{};
  int AbilityCount2 = 0;
  ArmAbilityType AbilityType3{};
  int AbilityCount3 = 0;
  std::string AtlasName{}, SpriteName{};
  FIELDS(ArmCommonFix, armWeaponType, ID, Name, Level, AbilityType1, AbilityCount1, AbilityType2, AbilityCount2,
         AbilityType3, AbilityCount3, AtlasName, SpriteName)

  int Index() const override { return ID; }
};

struct EquipCommonFix : ArmCommonFix {
  EquipmentType EquipType{};
  FIELDS(EquipCommonFix, EquipType)
};

struct WeaponCommonFix : ArmCommonFix {
  WeaponCommonType WeaponType{};
  int weaponMeshId = 0;
  WeaponSkillType skillType{};
  std::string skillName{}, skillDesc{};
  int AtkDis = 0, AtkAngle = 0, AtkUseVit = 0;  // hundredths, degrees, vitality
  int SkillDis = 0, SkillAngle = 0, SkillUseVit = 0;
  int SkillDmgPercent = 0, SkillTriggerPercent = 0;
  FIELDS(WeaponCommonFix, WeaponType, weaponMeshId, skillType, skillName, skillDesc, AtkDis, AtkAngle, AtkUseVit,
         SkillDis, SkillAngle, SkillUseVit, SkillDmgPercent, SkillTriggerPercent)
};

struct WeaponRandomValueData : StaticFix {
  int QualityNum = 0;
  int QualityType = 0;  // an ArmRareType
  std::string QualityName{};
  int MinPoint = 0, MaxPoint = 0;  // bounds of a rolled ability, in percent
  int QualityDur = 0;              // full durability
  FIELDS(WeaponRandomValueData, QualityNum, QualityType, QualityName, MinPoint, MaxPoint, QualityDur)

  int Index() const override { return QualityType; }
};

// ArmEquipFixedData is a piece of the equipment that all heroes share. The five levels of one piece have consecutive
// ids.
struct ArmEquipFixedData : StaticFix {
  int id = 0;
  std::string name{}, desc{};
  int type = 0, level = 0, propType = 0, baseValue = 0, maxValue = 0;
  int enhanceItemType = 0, enhanceItemID = 0, enhanceItemCount = 0, enhanceValue = 0;
  int canUpgrade = 0, upgradeItemType = 0, upgradeItemID = 0, upgradeItemCount = 0;
  int slotType = 0, slotCount = 0;  // the item kind of the slot that this level opens
  std::string atlasName{}, iconName{};
  std::string skillName = "0", skillDes{};  // "0": no skill
  FIELDS(ArmEquipFixedData, id, name, desc, type, level, propType, baseValue, maxValue, enhanceItemType, enhanceItemID,
         enhanceItemCount, enhanceValue, canUpgrade, upgradeItemType, upgradeItemID, upgradeItemCount, slotType,
         slotCount, atlasName, iconName, skillName, skillDes)

  int Index() const override { return id; }
};

}  // namespace game
