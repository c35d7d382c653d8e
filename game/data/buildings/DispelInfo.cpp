#include "game/data/buildings/DispelInfo.h"

namespace game {

TYPES(DispelInfo, DispelNet);

}  // namespace game
