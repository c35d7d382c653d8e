// MonsterType says what sort of mind a monster has.
#pragma once

#include "engine/core/Type.h"

namespace game {

enum class MonsterType {
  None,
  Normal,     // attacks players who come near
  Boss,       // only wanders
  Tame,       // goes for bait, and attacks players who hit it
  Mother,     // only wanders, and no monster can hit it
  HateLight,  // like Normal, until its time is up
};
ENUM(MonsterType, None, Normal, Boss, Tame, Mother, HateLight)

}  // namespace game
