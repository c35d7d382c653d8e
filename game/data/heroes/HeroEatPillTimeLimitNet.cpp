#include "game/data/heroes/HeroEatPillTimeLimitNet.h"

namespace game {

TYPES(HeroEatPillTimeLimitNet, LimitType);

}  // namespace game
