#include "game/battle/views/Res.h"

namespace game {

std::string Res::GetRoleModel(int roleId) {
  HOOK(&Res::GetRoleModel, roleId);
  return roleModels[std::clamp(roleId, roleIdRoot, roleIdRoot + int(std::size(roleModels)) - 1) - roleIdRoot];
}

const bool kResConstants = script::Expose<
    &Res::_BatWeapon, &Res::_AxeWeapon, &Res::_KnifeWeapon, &Res::_Noise_Lv1, &Res::_Noise_Lv2, &Res::_Noise_Lv3,
    &Res::_Noise_Lv4, &Res::_Noise_Lv5, &Res::_Fx_Attack_Hurt, &Res::_Fx_Attack_DefineHurt, &Res::_Fx_HpRecove,
    &Res::_Fx_VitRecover, &Res::_Fx_Stun, &Res::_Fx_Radiation, &Res::MonsterModel_Format, &Res::roleModels,
    &Res::roleIdRoot, &Res::_FakePos, &Res::_Fx_Attack_Light, &Res::_Fx_Attack_Skill, &Res::_WeaponLv1,
    &Res::_WeaponLv2, &Res::_WeaponLv3, &Res::_WeaponLv4, &Res::_WeaponLv5, &Res::_BackWeaponLv1, &Res::_BackWeaponLv2,
    &Res::_BackWeaponLv3, &Res::_BackWeaponLv4, &Res::_BackWeaponLv5, &Res::_Equib_Head_Lv1, &Res::_Equib_Head_Lv2,
    &Res::_Equib_Head_Lv3, &Res::_Equib_Body_Lv1, &Res::_Equib_Body_Lv2, &Res::_Equib_Body_Lv3, &Res::_Equib_Hand_Lv1,
    &Res::_Equib_Hand_Lv2, &Res::_Equib_Hand_Lv3, &Res::pickDropAID, &Res::trapMeatAID>();
TYPES(Res, PlayerWeaponObjData);

}  // namespace game
