// Res has the names of the fighters' templates, of their parts and of their effects.
#pragma once

#include "game/Common.h"

namespace game {

struct Res {
  FIELDS(Res)

  using Name = const char*;
  static constexpr Name _BatWeapon = "bat", _AxeWeapon = "axe", _KnifeWeapon = "knife";
  static constexpr Name _Noise_Lv1 = "Noise_Lv1", _Noise_Lv2 = "Noise_Lv2", _Noise_Lv3 = "Noise_Lv2",
                        _Noise_Lv4 = "Noise_Lv3", _Noise_Lv5 = "Noise_Lv3";
  static constexpr Name _Fx_Attack_Hurt = "BaoDian", _Fx_Attack_DefineHurt = "BaoDian_Gurd", _Fx_HpRecove = "HPRecover",
                        _Fx_VitRecover = "APRecover", _Fx_Stun = "Stun", _Fx_Radiation = "Fx_Radiation";
  static constexpr Name MonsterModel_Format = "Monster_{0}_";
  static constexpr Name roleModels[] = {"Role_1001_", "Role_1002_", "Role_1003_", "Role_1004_"};
  static constexpr int roleIdRoot = 1001;
  static constexpr Vec3 _FakePos{-256, 0, 256};  // outside every map

  // No figure has the following effects and parts yet.
  static constexpr Name _Fx_Attack_Light = "DaoGuang", _Fx_Attack_Skill = "Skill";
  static constexpr Name _WeaponLv1 = "WeaponLv1", _WeaponLv2 = "WeaponLv2", _WeaponLv3 = "WeaponLv3",
                        _WeaponLv4 = "WeaponLv4", _WeaponLv5 = "WeaponLv5";
  static constexpr Name _BackWeaponLv1 = "BackWeaponLv1", _BackWeaponLv2 = "BackWeaponLv2",
                        _BackWeaponLv3 = "BackWeaponLv3", _BackWeaponLv4 = "BackWeaponLv4",
                        _BackWeaponLv5 = "BackWeaponLv5";
  static constexpr Name _Equib_Head_Lv1 = "EquipHead_Lv1", _Equib_Head_Lv2 = "EquipHead_Lv2",
                        _Equib_Head_Lv3 = "EquipHead_Lv3";
  static constexpr Name _Equib_Body_Lv1 = "EquipCloth_Lv1", _Equib_Body_Lv2 = "EquipCloth_Lv2",
                        _Equib_Body_Lv3 = "EquipCloth_Lv3";
  static constexpr Name _Equib_Hand_Lv1 = "EquipHand_Lv1", _Equib_Hand_Lv2 = "EquipHand_Lv2",
                        _Equib_Hand_Lv3 = "EquipHand_Lv3";

  static constexpr int pickDropAID = 211001001, trapMeatAID = 280000011;

  static std::string GetRoleModel(int roleId);  // an unknown hero gets the nearest one's
};

struct PlayerWeaponObjData {
  Ref<Object> useWeaponObj{}, backWeaponObj{};
  FIELDS(PlayerWeaponObjData, useWeaponObj, backWeaponObj)
};

}  // namespace game
