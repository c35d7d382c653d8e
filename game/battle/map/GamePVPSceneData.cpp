#include "game/battle/map/GamePVPSceneData.h"

namespace game {

TYPES(GamePVPSceneData);

}  // namespace game
