// What follows from a hero's record and the tables: attributes, appetite, speed of work.
#pragma once

#include "game/data/tables/rows/HeroPROP.h"
#include "services/motel/Player.h"

namespace services {

// By his level and his own gifts.
float AttributeOf(const Player& player, const Hero& hero, game::HeroPROP attribute);
json::array HeroRecords(const Player& player);
json::array TrainingRecords(const Player& player);
int FoodForTheNight(const Player& player);
// Seconds that so many points of work take. Without names, as many heroes as the building needs lend a hand.
int WorkTime(const Player& player, const Building& building, int points, std::vector<std::string> heroGUIDs = {});

}  // namespace services
