// IdentityValueType lists the player's resources. Energy is what the windows call fuel; PB is the money.
#pragma once

#include "engine/core/Type.h"

namespace game {

enum class IdentityValueType { None, Food, Water, Energy, PB, Score, SearchPoint, Renown, Gas };
ENUM(IdentityValueType, None, Food, Water, Energy, PB, Score, SearchPoint, Renown, Gas)

// RESOURCE lists the same resources as ids of the kind ItemType::Resource.
enum class RESOURCE { FOOD = 1001, WATER, FUEL, SCORE, PB, REPUTATION, GAS };
ENUM(RESOURCE, FOOD, WATER, FUEL, SCORE, PB, REPUTATION, GAS)

}  // namespace game
