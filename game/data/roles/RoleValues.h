// The small records that hold a fighter's numbers: attributes, the wear of gear, the state of a weapon, skills.
#pragma once

#include "engine/fixed/FP.h"
#include "game/data/depot/ArmEquipDataInfo.h"

namespace game {

enum class RoleControl { Manual, Robot };
ENUM(RoleControl, Manual, Robot)

// Prop_PVP lists a fighter's attributes. The server sends those below 99; from HpRe to stifle only buffs give a value.
enum class Prop_PVP {
  HP = 1,
  ENERGY,
  MOVE_SPEED,
  ATTACK,
  ATTACK_SPPED,
  CRITICAL,
  DEFENCE,
  EXPLORE,
  TREAT,
  ENERGY_RECOVER = 11,
  ENERGY_MULTIPLE,
  RADIATION_DEFENCE = 15,
  HURT,
  LOAD = 30,
  RADIATION,
  CAMPVALUE = 33,
  LISTEN = 99,
  HpRe,
  FillperDmg = 107,  // the share of the damage taken that heals the attacker
  Corrode_Cd_Factor,
  Corrode_Value_Factor,
  Electric_Cd_Factor,
  Electric_Value_Factor,
  Freeze_Cd_Factor,
  Freeze_Value_Factor,
  SuckHp = 116,  // the share of the fighter's own damage that heals the fighter
  stifle
};
ENUM(Prop_PVP, HP, ENERGY, MOVE_SPEED, ATTACK, ATTACK_SPPED, CRITICAL, DEFENCE, EXPLORE, TREAT, ENERGY_RECOVER,
     ENERGY_MULTIPLE, RADIATION_DEFENCE, HURT, LOAD, RADIATION, CAMPVALUE, LISTEN, HpRe, FillperDmg, Corrode_Cd_Factor,
     Corrode_Value_Factor, Electric_Cd_Factor, Electric_Value_Factor, Freeze_Cd_Factor, Freeze_Value_Factor, SuckHp,
     stifle)

// RoleValueDataBase is one attribute as a sum of parts, so that each buff can take back its own share.
struct RoleValueDataBase : Hookable {
  static constexpr int kBase = 0;  // every other key is a buff's id

  Dictionary<int, FP> valueDic;

  RoleValueDataBase() = default;
  explicit RoleValueDataBase(FP base) { SetValue(kBase, base, true); }

  void SetValue(int key, FP change, bool addIfMissing);
  void ReplaceValue(int key, FP value, bool addIfMissing);
  FP GetValue() const;
  FP GetValueWithKey(const std::vector<int>& keys) const;
  bool RemoveValueWithKey(const std::vector<int>& keys);

  FIELDS(RoleValueDataBase, valueDic)
};

// A worn piece of the gear that is found during a match.
struct EquibDataBase {
  int equibId = 0;
  FP currHp{}, currDefence{};

  // SetHp returns true if the piece breaks. `overflow` is then the damage that it could not take, as a negative number.
  bool SetHp(FP wear, FP& overflow);

  FIELDS(EquibDataBase, equibId, currHp, currDefence)
};

// Lock: not made yet. Deprecated: replaced by the next weapon of its chain. UnLock: in hand.
enum class WeaponState { Lock, Deprecated, UnLock };
ENUM(WeaponState, Lock, Deprecated, UnLock)

struct WeaponStateData {
  int weaponId = 0;
  WeaponState weaponState{};

  void SetWeaponState(WeaponState state);

  FIELDS(WeaponStateData, weaponId, weaponState)
};

// The chance that a hit lays a buff on its target.
struct SkillNetData {
  int id = 0;
  FP probability{};
  FIELDS(SkillNetData, id, probability)
};

enum class PassiveSkillType { Corrode, Electric, Freeze, Doge };
ENUM(PassiveSkillType, Corrode, Electric, Freeze, Doge)

struct RolePassiveSkillData {
  PassiveSkillType type{};
  FP cd{}, radio{}, dmg{}, probability{};
  int buffId = 0;
  FP currCd = cd;
  FIELDS(RolePassiveSkillData, type, cd, radio, dmg, probability, buffId, currCd)
};

enum class PartType { Part, Emblem };
ENUM(PartType, Part, Emblem)

struct PartsNetData {
  int id = 0, index = 0;  // the item and its slot
  PartType type{};
  FIELDS(PartsNetData, id, index, type)
};

// A piece of the squad's equipment with what is fitted to it. Only scripts fill these.
struct RoleNewEquipData {
  EquipmentBaseType armType{};
  int armId = 0, armValue = 0;
  Dictionary<PartType, std::vector<PartsNetData>> partsData{};
  FIELDS(RoleNewEquipData, armType, armId, armValue, partsData)
};

}  // namespace game
