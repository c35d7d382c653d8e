#include "game/data/heroes/HeroRecords.h"

namespace game {

TYPES(HeroNet, PropNet, HeroActivityNet, ActivityType, TrainItemNet, TrainType);

}  // namespace game
