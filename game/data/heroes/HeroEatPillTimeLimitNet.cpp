#include "game/data/heroes/HeroEatPillTimeLimitNet.h"

#include "game/Common.h"

namespace game {

TYPES(HeroEatPillTimeLimitNet, LimitType);

}  // namespace game
