#include "game/base/yard/WorkSpot.h"

namespace game {

TYPES(WorkSpot);

}  // namespace game
