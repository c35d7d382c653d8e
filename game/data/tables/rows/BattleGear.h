// Rows of what is assembled, worn, thrown and bought during a match.
#pragma once

#include "game/data/tables/rows/ArmTypes.h"
#include "game/data/tables/rows/StaticFix.h"

namespace game {

// Defines the rows for gear and consumables that exist within a match, separate from the arms that
// the player owns in Arms.h. Every row is plain data under its own id, and weapon rows also refer
// to one another to form a chain. Units differ from field to field, so values must be scaled
// before they are combined.
enum class FlyItemType { None, Stone, Gun };
ENUM(FlyItemType, None, Stone, Gun)

enum class PvPItemEffectType { None, Recover };
ENUM(PvPItemEffectType, None, Recover)

struct WeaponFix : StaticFix {
  int weaponID = 0;
  std::string desc{}, atlasName{}, iconName{}, weaponName{}, weaponDesc{}, weaponSkillDesc{};
  WeaponType weaponType{};
  // It holds a weaponID, the value that Index returns, so the next weapon is looked up in this
  // same table.
  int composeId = 0;  // the next weapon of the chain
  int weaponLevel = 0, weaponMeshId = 0;
  int maxHp = 0, useHp = 0, hardUseHp = 0;  // durability
  int weaponAttackSpeed = 0;
  int normalAttack = 0, normalAttackRange = 0, normalAttackAngle = 0, normalAttackApCost = 0;
  int hardAttack = 0, hardAttackRange = 0, hardAttackAngle = 0, hardAttackApCost = 0;
  int shootApCost = 0, bulletSpeed = 0, bulletRange = 0, bulletDamage = 0;
  int aimTimeMin = 0, aimTimeMax = 0, bulletDamageMin = 0, bulletDamageMax = 0, preWeaponNeed = 0;
  // Each material is followed by the amount needed of it; the pairs have to stay together when one
  // is changed.
  int mat0 = 0, mat0Need = 0, mat1 = 0, mat1Need = 0, mat2 = 0, mat2Need = 0;  // battle materials
  int repair0 = 0, repairNeed0 = 0, repair1 = 0, repairNeed1 = 0, repair2 = 0, repairNeed2 = 0;
  int singleTimeRepair = 0;
  FIELDS(WeaponFix, weaponID, desc, atlasName, iconName, weaponName, weaponDesc, weaponSkillDesc, weaponType, composeId,
         weaponLevel, weaponMeshId, maxHp, useHp, hardUseHp, weaponAttackSpeed, normalAttack, normalAttackRange,
         normalAttackAngle, normalAttackApCost, hardAttack, hardAttackRange, hardAttackAngle, hardAttackApCost,
         shootApCost, bulletSpeed, bulletRange, bulletDamage, aimTimeMin, aimTimeMax, bulletDamageMin, bulletDamageMax,
         preWeaponNeed, mat0, mat0Need, mat1, mat1Need, mat2, mat2Need, repair0, repairNeed0, repair1, repairNeed1,
         repair2, repairNeed2, singleTimeRepair)

  int Index() const override { return weaponID; }
};

struct EquipFix : StaticFix {
  int EquibId = 0, EquibMeshId = 0;
  std::string EquibName{}, EquibDesc{};
  int EquibLevel = 0;
  // Don't cast between this and EquipmentType: Hand is 2 and Body 3 here, but there Body is 2 and
  // Hand 3. The default 0 is no member.
  EquibTypeEnum EquibType{};
  int EquibHp = 0, EquibHpUse = 0;
  // A value of 25 means 0.25.
  int EquibDefine = 0;  // defence, in hundredths
  int DropThingId = 0;
  FIELDS(EquipFix, EquibId, EquibMeshId, EquibName, EquibDesc, EquibLevel, EquibType, EquibHp, EquibHpUse, EquibDefine,
         DropThingId)

  int Index() const override { return EquibId; }
};

struct WeaponRangedFix : StaticFix {
  int flyItemID = 0;
  std::string flyItemName{}, desc{};
  FlyItemType flyItemType{};
  int baseAtk = 0;                   // for each bio level
  // Both factors are scaled, so their product is 10000 times too large: 150 and 800 mean 1.5 and
  // 8, which gives a flight of 12 and not 120000.
  int maxFlyTime = 0, flySpeed = 0;  // hundredths
  int useVit = 0, maxNum = 0, useCd = 0;
  bool ignoreColl = false, destroyOnColl = false;
  int flyLateTime = 0;
  std::string dropName{};
  FIELDS(WeaponRangedFix, flyItemID, flyItemName, desc, flyItemType, baseAtk, maxFlyTime, flySpeed, useVit, maxNum,
         useCd, ignoreColl, destroyOnColl, flyLateTime, dropName)

  int Index() const override { return flyItemID; }
};

struct PVPCastItemFix : StaticFix {
  int Id = 0;
  std::string Name{};
  std::string Desc{};  // a pattern for the seconds and `recover`
  int CastPb = 0, ShopInitNum = 0, CarryLimit = 0;
  // 500 is 5 seconds, whereas recover counts by the whole second; over 5 seconds a recover of 4
  // comes to 20 percent.
  int time = 0;     // hundredths
  int recover = 0;  // percent a second
  PvPItemEffectType EffectType{};
  int EffectId = 0;
  std::string AtlasName{}, SpriteName{};
  FIELDS(PVPCastItemFix, Id, Name, Desc, CastPb, ShopInitNum, CarryLimit, time, recover, EffectType, EffectId,
         AtlasName, SpriteName)

  int Index() const override { return Id; }
};

}  // namespace game
