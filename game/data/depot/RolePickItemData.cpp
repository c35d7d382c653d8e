#include "game/data/depot/RolePickItemData.h"

namespace game {

TYPES(RolePickItemData);

}  // namespace game
