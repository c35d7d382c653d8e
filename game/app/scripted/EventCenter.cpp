#include "game/app/scripted/EventCenter.h"

namespace game {

TYPES(EventCenter);

}  // namespace game
