#include "game/battle/views/Res.h"

namespace game {

std::string Res::GetRoleModel(int roleId) {
  HOOK(&Res::GetRoleModel, roleId);
  return roleModels[std::clamp(roleId, roleIdRoot, roleIdRoot + int(std::size(roleModels)) - 1) - roleIdRoot];
}

TYPES(Res, PlayerWeaponObjData);

}  // namespace game
