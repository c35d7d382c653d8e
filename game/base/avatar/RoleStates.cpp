/*
 * Registers the enums of a steered figure's modes, states and triggers.
 */
#include "game/base/avatar/RoleStates.h"

#include "game/Common.h"

namespace game {

TYPES(RoleState, RoleStateInfo, RoleAnimTrigger, RoleIdleState, RoleMoveState, RoleCtrlState, RoleAttackType);

}  // namespace game
