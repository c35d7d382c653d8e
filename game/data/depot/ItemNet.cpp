#include "game/data/depot/ItemNet.h"

namespace game {

TYPES(ItemNet);

}  // namespace game
