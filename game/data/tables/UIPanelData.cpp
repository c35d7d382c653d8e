#include "game/data/tables/UIPanelData.h"

#include "game/Common.h"

namespace game {

TYPES(UIPanelData);

}  // namespace game
