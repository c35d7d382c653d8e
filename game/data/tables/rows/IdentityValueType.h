// The player's resources. Energy is what the windows call fuel; PB is the money.
#pragma once

#include "engine/core/Type.h"

namespace game {

enum class IdentityValueType { None, Food, Water, Energy, PB, Score, SearchPoint, Renown, Gas };
ENUM(IdentityValueType, None, Food, Water, Energy, PB, Score, SearchPoint, Renown, Gas)

}  // namespace game
