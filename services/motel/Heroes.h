// What follows from a hero's record and the tables: attributes, appetite, speed of work.
#pragma once

#include "game/data/tables/rows/Emblems.h"
#include "game/data/tables/rows/HeroPROP.h"
#include "services/motel/Player.h"

namespace services {

namespace happened {

// A session or a course is over; `id` is the building's type.
inline constexpr const char* kCaredFor = "CaredFor";
inline constexpr const char* kPillTaken = "PillTaken";

}  // namespace happened

// What has become of a hero since the first day.
struct Growth {
  std::string heroGUID{};
  int radiation = 0, treated = 0;
  std::vector<game::PropNet> gains{};
  std::vector<game::TrainItemNet> trains{};  // programmes, pills, badges, emblems and books
  FIELDS(Growth, heroGUID, radiation, treated, gains, trains)
};

// The game hears of changes through HeroRecords and TrainingRecords.
Growth& GrowthOf(const Player& player, const Hero& hero);
void Grow(const Player& player, const Hero& hero, game::HeroPROP attribute, float points);
// The first makes the record if there is none; for the second it then reads as zeros.
game::TrainItemNet& TrainingOf(const Player& player, const Hero& hero, game::TrainType type, int id);
game::TrainItemNet TrainingSoFar(const Player& player, const Hero& hero, game::TrainType type, int id);

// By his level, his own gifts, his growth, his badges and emblems, and the equipment that all share.
std::vector<game::PropNet> AttributesOf(const Player& player, const Hero& hero);
float AttributeOf(const Player& player, const Hero& hero, game::HeroPROP attribute);
// The row of that type and of the level he has reached; null if there is no such emblem.
const game::EmblemFix* EmblemOf(const Player& player, const Hero& hero, game::EmblemType type);
int EmblemPercent(const Player& player, const Hero& hero, game::EmblemType craft);  // 0 without an emblem
// In percent of what an order takes, by whoever knows the craft best.
int SavedBy(const Player& player, game::EmblemType craft);
json::array HeroRecords(const Player& player);
json::array TrainingRecords(const Player& player);
int FoodForTheNight(const Player& player);
// Seconds that so many points of work take. Without names, the best do it, as many as the building needs.
int WorkTime(const Player& player, const Building& building, int points,
             const std::vector<std::string>& heroGUIDs = {});

}  // namespace services
