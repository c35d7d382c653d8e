#include "game/data/player/LoginInfo.h"

namespace game {

TYPES(LoginInfo);

}  // namespace game
