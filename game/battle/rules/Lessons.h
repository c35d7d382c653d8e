// What the two battles of the tutorial keep of the local player's finds. Elsewhere both do nothing.
#pragma once

#include "game/battle/entities/PlayerEntity.h"

namespace game {

class ThingStatePVP;

// Fuel at the station, food and water in the trailer park, go to the lesson's counters.
void CountForLesson(PlayerEntity& player, ItemType type, int id, int num);
// Hands the bag to the tutorial, and goes on to its next scene. There they tell whoever did not walk home how he came.
void EndLesson(PlayerEntity& player, const std::string& howHeCame = "");
// The same for one who has fallen.
void EndLessonOfFallen(PlayerEntity& player);
// Whether a rival must leave it to the player, who has come for it.
bool IsKeptForLesson(const ThingStatePVP& thing);

}  // namespace game
