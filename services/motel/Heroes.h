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

// Growth is how a hero has changed since the first day.
struct Growth {
  std::string heroGUID{};
  int radiation = 0, treated = 0;
  std::vector<game::PropNet> gains{};
  std::vector<game::TrainItemNet> trains{};  // programmes, pills, badges, emblems and books
  FIELDS(Growth, heroGUID, radiation, treated, gains, trains)
};

// GrowthOf makes the record if there is none. Changes reach the game through HeroRecords and TrainingRecords.
Growth& GrowthOf(const Player& player, const Hero& hero);
void Grow(const Player& player, const Hero& hero, game::HeroPROP attribute, float points);
// TrainingOf makes the record if there is none; TrainingSoFar then returns zeros.
game::TrainItemNet& TrainingOf(const Player& player, const Hero& hero, game::TrainType type, int id);
game::TrainItemNet TrainingSoFar(const Player& player, const Hero& hero, game::TrainType type, int id);

// AttributesOf adds up the hero's level, own gifts, growth, badges and emblems, and the squad's shared equipment.
std::vector<game::PropNet> AttributesOf(const Player& player, const Hero& hero);
float AttributeOf(const Player& player, const Hero& hero, game::HeroPROP attribute);
// EmblemOf returns the row of that emblem at the level that the hero has reached; null without such an emblem.
const game::EmblemFix* EmblemOf(const Player& player, const Hero& hero, game::EmblemType type);
int EmblemPercent(const Player& player, const Hero& hero, game::EmblemType craft);  // 0 without an emblem
// SavedBy returns how much of an order's materials is saved, in percent, by the hero who knows the craft best.
int SavedBy(const Player& player, game::EmblemType craft);
json::array HeroRecords(const Player& player);
json::array TrainingRecords(const Player& player);
int FoodForTheNight(const Player& player);
// WorkTime returns the seconds that `points` of work take. Without `heroGUIDs`, the fastest heroes do it, as many as
// the building needs.
int WorkTime(const Player& player, const Building& building, int points,
             const std::vector<std::string>& heroGUIDs = {});

}  // namespace services
