#include "game/data/buildings/DispelInfo.h"

namespace game {

const bool kDispelNetExposed = script::ExposeAs<&DispelInfo::allDispel>("DispelInfo", "get_allDispelNet");
TYPES(DispelInfo, DispelNet);

}  // namespace game
