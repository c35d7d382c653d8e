#include "game/core/GlobalConfig.h"

namespace game {

TYPES(Platform);

}  // namespace game
