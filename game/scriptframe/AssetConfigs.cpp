#include "game/scriptframe/AssetConfigs.h"

namespace game::scriptframe {

TYPES(ResShaders);

}  // namespace game::scriptframe
