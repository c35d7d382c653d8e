// The lessons are the tutorial's two battles. These functions hand the local player's finds to the tutorial, and do
// nothing in any other battle.
#pragma once

#include "game/battle/entities/PlayerEntity.h"

namespace game {

class ThingStatePVP;

// CountForLesson adds a find to the lesson's counters: fuel at the station, food and water in the trailer park.
void CountForLesson(PlayerEntity& player, ItemType type, int id, int num);
// EndLesson hands the bag to the tutorial, and goes on to the tutorial's next scene. If the player did not walk home,
// `toldAtHome` is what the player is told there.
void EndLesson(PlayerEntity& player, const std::string& toldAtHome = "");
// EndLessonOfFallen ends the lesson of a player who has died, with the cause of the death.
void EndLessonOfFallen(PlayerEntity& player);
// IsKeptForLesson is true if a robot must leave the thing to the player, because it is the aim of the lesson.
bool IsKeptForLesson(const ThingStatePVP& thing);

}  // namespace game
