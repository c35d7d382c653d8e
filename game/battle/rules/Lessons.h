// What the two battles of the tutorial keep of the local player's finds. Elsewhere both do nothing.
#pragma once

#include "game/battle/entities/PlayerEntity.h"

namespace game {

// Fuel at the station, food and water in the trailer park, go to the lesson's counters.
void CountForLesson(PlayerEntity& player, ItemType type, int id, int num);
// Hands the bag to the tutorial, and goes on to its next scene.
void EndLesson(PlayerEntity& player);

}  // namespace game
