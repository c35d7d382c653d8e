#include "game/data/buildings/DispelInfo.h"

#include "engine/script/ExposeAs.h"

namespace game {

const bool kDispelNetExposed = script::ExposeAs<&DispelInfo::allDispel>("DispelInfo", "get_allDispelNet");
TYPES(DispelInfo, DispelNet);

}  // namespace game
