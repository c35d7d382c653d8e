#include "game/data/player/OfflineHistoryNet.h"

#include "game/Common.h"

namespace game {

TYPES(OfflineHistoryNet);

}  // namespace game
