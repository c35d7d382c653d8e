/*
 * Hands ItemNet to TYPES; the record has no functions of its own.
 */
#include "game/data/depot/ItemNet.h"

#include "game/Common.h"

namespace game {

TYPES(ItemNet);

}  // namespace game
