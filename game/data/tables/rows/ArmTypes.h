// The kinds, grades and abilities of weapons and protective gear.
#pragma once

#include "engine/core/Type.h"

namespace game {

enum class ArmWeaponType { None, Weapon, Defense };
ENUM(ArmWeaponType, None, Weapon, Defense)

enum class ArmRareType { None, White, Green, Blue, Murazaki };
ENUM(ArmRareType, None, White, Green, Blue, Murazaki)

enum class ArmLevelType { None, Level_One, Level_Two, Level_Three, Level_Four, Level_Five };
ENUM(ArmLevelType, None, Level_One, Level_Two, Level_Three, Level_Four, Level_Five)

enum class ArmAbilityType { None, AtkDmg, AtkSpd, MovSpd, VitMax, Def, HpMax, SrcAndHel, Ctritical, Heal, MaxCount };
ENUM(ArmAbilityType, None, AtkDmg, AtkSpd, MovSpd, VitMax, Def, HpMax, SrcAndHel, Ctritical, Heal, MaxCount)

enum class EquipmentType { None, Shoes, Body, Hand };
ENUM(EquipmentType, None, Shoes, Body, Hand)

// WeaponFactoryItemType is one of the four places where a hero wears arms, in the order in which an outing's request
// lists them.
enum class WeaponFactoryItemType { None, Weapon, Shoes, Back, Hand };
ENUM(WeaponFactoryItemType, None, Weapon, Shoes, Back, Hand)

enum class WeaponCommonType { None, Bat, Axe, Knife };
ENUM(WeaponCommonType, None, Bat, Axe, Knife)

enum class WeaponSkillType { None, Bat, Axe, Knife };
ENUM(WeaponSkillType, None, Bat, Axe, Knife)

// WeaponType is the kind of a weapon that is put together during a match.
enum class WeaponType { Empty, Bat, Axe, Lance, Other };
ENUM(WeaponType, Empty, Bat, Axe, Lance, Other)

// EquibTypeEnum is the kind of a piece of gear that is found during a match.
enum class EquibTypeEnum { Head = 1, Hand, Body };
ENUM(EquibTypeEnum, Head, Hand, Body)

}  // namespace game
