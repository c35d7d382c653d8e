// What sort of mind a monster has.
#pragma once

#include "engine/core/Type.h"

namespace game {

enum class MonsterType {
  None,
  Normal,     // goes for whoever comes near
  Boss,       // only wanders
  Tame,       // goes for bait, and for whoever hits it
  Mother,     // only wanders, and no monster can hit it
  HateLight,  // as Normal, until its time is up
};
ENUM(MonsterType, None, Normal, Boss, Tame, Mother, HateLight)

}  // namespace game
