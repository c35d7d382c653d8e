#include "game/data/heroes/HeroRecords.h"

#include "game/Common.h"

namespace game {

TYPES(HeroNet, PropNet, HeroActivityNet, ActivityType, TrainItemNet, TrainType);

}  // namespace game
