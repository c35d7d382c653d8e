#include "game/app/EventCenter.h"

namespace game {

TYPES(EventCenter);

}  // namespace game
