// HeroEatPillTimeLimitNet is a time limit that the server runs: a hero's after a pill, a training or a book, or one of
// the player's own.
#pragma once

#include "engine/core/Type.h"

namespace game {

enum class LimitType { USE_HEALTH = 1, TRAIN, READ, DOG_FEED, FREE_CHARGE, SALVATION };
ENUM(LimitType, USE_HEALTH, TRAIN, READ, DOG_FEED, FREE_CHARGE, SALVATION)

struct HeroEatPillTimeLimitNet {
  std::string eventGUID{};
  int limitType = 0;
  int leftTime = 0, usedTime = 0;  // seconds
  std::string heroGUID{};
  int limitSubType = 0;  // for a pill, its item id
  int limitSubID = 0, limitCount = 0;
  FIELDS(HeroEatPillTimeLimitNet, eventGUID, limitType, leftTime, usedTime, heroGUID, limitSubType, limitSubID,
         limitCount)
};

}  // namespace game
