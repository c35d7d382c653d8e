// The kinds and levels of the emblems and badges that heroes earn.
#pragma once

#include "engine/core/Type.h"

namespace game {

// Numbers the types, levels, needs and effects that the emblem and badge rows refer to. There is
// no logic here: EmblemFix holds several of these enums as columns, while BadgeFixedData keeps its
// type as a plain int. Hp to Health have the values 1 to 9 in EmblemType, BadgeType,
// EmblemLimitedType and EmblemAbilityType alike, but these are separate types and need a cast to
// be compared. Most values follow from position, so a name put in the middle shifts those after
// it.
enum class EmblemType {
  None,
  Hp,
  Vit,
  Speed,
  Attack,
  AttackSpeed,
  Critical,
  Defence,
  Search,
  Health,
  Work,
  // The count jumps from Work = 10 to 16, then runs on to PVP_Fire = 25. EmblemPassiveSkillType
  // has the same ten names in the same order from 1, so the two differ by 15: Build_Cook is 21
  // here and 6 there.
  Build_BuildAbility = 16,
  Build_MakeItem,
  Build_MakeMedicine,
  Build_MakeArm,
  Build_MakeWeapon,
  Build_Cook,
  Build_Treatment,
  PvP_Bag,
  PVP_StoneMaxNum,
  PVP_Fire
};
ENUM(EmblemType, None, Hp, Vit, Speed, Attack, AttackSpeed, Critical, Defence, Search, Health, Work, Build_BuildAbility,
     Build_MakeItem, Build_MakeMedicine, Build_MakeArm, Build_MakeWeapon, Build_Cook, Build_Treatment, PvP_Bag,
     PVP_StoneMaxNum, PVP_Fire)

enum class BadgeType { None, Hp, Vit, Speed, Attack, AttackSpeed, Critical, Defence, Search, Health };
ENUM(BadgeType, None, Hp, Vit, Speed, Attack, AttackSpeed, Critical, Defence, Search, Health)

enum class EmblemLevel {
  // None is -1 so that each level's value equals its number, with Level_Three as 3. A
  // zero-initialised EmblemLevel is therefore Level_Zero and not None.
  None = -1,
  Level_Zero,
  Level_One,
  Level_Two,
  Level_Three,
  Level_Four,
  Level_Five,
  Level_Six,
  Level_Seven,
  Level_Eight,
  Level_Nine,
  Level_Ten
};
ENUM(EmblemLevel, None, Level_Zero, Level_One, Level_Two, Level_Three, Level_Four, Level_Five, Level_Six, Level_Seven,
     Level_Eight, Level_Nine, Level_Ten)

enum class EmblemLimitedType { None, Hp, Vit, Speed, Attack, AttackSpeed, Critical, Defence, Search, Health, Work };
ENUM(EmblemLimitedType, None, Hp, Vit, Speed, Attack, AttackSpeed, Critical, Defence, Search, Health, Work)

// EmblemIDHeadNum says where the ids of the craft emblems' rows begin. Scripts may count from them; the game looks rows
// up by type and level.
enum class EmblemIDHeadNum {
  None,
  // The heads are a thousand apart, in the order of EmblemPassiveSkillType: its value times 1000
  // plus 10000 gives the head, as Build_Cook = 6 gives 16000.
  Build_BuildAbilityHead = 11000,
  Build_MakeItemHead = 12000,
  Build_MakeMedicineHead = 13000,
  Build_MakeArmHead = 14000,
  Build_MakeWeaponHead = 15000,
  Build_CookHead = 16000,
  Build_TreatmentHead = 17000
};
ENUM(EmblemIDHeadNum, None, Build_BuildAbilityHead, Build_MakeItemHead, Build_MakeMedicineHead, Build_MakeArmHead,
     Build_MakeWeaponHead, Build_CookHead, Build_TreatmentHead)

enum class EmblemAbilityType {
  None,
  Hp,
  Vit,
  Speed,
  Attack,
  AttackSpeed,
  Critical,
  Defence,
  Search,
  Health,
  Work,
  // The values up to Work match EmblemLimitedType; the two skills, 11 and 12, exist only here.
  Skill1,
  Skill2
};
ENUM(EmblemAbilityType, None, Hp, Vit, Speed, Attack, AttackSpeed, Critical, Defence, Search, Health, Work, Skill1,
     Skill2)

enum class EmblemPassiveSkillType {
  None,
  Build_BuildAbility,
  Build_MakeItem,
  Build_MakeMedicine,
  Build_MakeArm,
  Build_MakeWeapon,
  Build_Cook,
  Build_Treatment,
  PvP_Bag,
  PVP_StoneMaxNum,
  PVP_Fire
};
ENUM(EmblemPassiveSkillType, None, Build_BuildAbility, Build_MakeItem, Build_MakeMedicine, Build_MakeArm,
     Build_MakeWeapon, Build_Cook, Build_Treatment, PvP_Bag, PVP_StoneMaxNum, PVP_Fire)

}  // namespace game
