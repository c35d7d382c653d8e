/*
 * Applies the REQUEST macro to the requests for arms, badges and emblems.
 */
#include "game/net/requests/ArmRequests.h"

#include "game/Common.h"

namespace game {

REQUEST(ArmEquipEnhanceRequest)
REQUEST(ArmEquipUpgradeRequest)
REQUEST(ArmEquipUsePartRequest)
REQUEST(ArmEquipRemovePartRequest)
REQUEST(BadgeEnhanceRequest)
REQUEST(EmblemUpdateRequest)

}  // namespace game
