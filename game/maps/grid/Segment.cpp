#include "game/maps/grid/Segment.h"

namespace game {

TYPES(Segment);

}  // namespace game
