#include "services/motel/Heroes.h"

#include <cmath>

#include "game/data/tables/rows/HeroPROP.h"
#include "game/data/tables/rows/Heroes.h"

namespace services {
namespace {

using game::HeroPROP;

constexpr int kWorkLevelTraining = 5;

int WorkValue(const Design& design, const Hero& hero) {
  return design.Get<game::BioLevelFix>(hero.level).Wrk;
}

json::array Attributes(const Design& design, const Hero& hero) {
  const auto& level = design.Get<game::BioLevelFix>(hero.level);
  const std::pair<HeroPROP, double> attributes[] = {
      {HeroPROP::HP, level.Vit},
      {HeroPROP::ENERGY, level.Pow},
      {HeroPROP::MOVE_SPEED, level.Spd},
      {HeroPROP::ATTACK, level.Atk},
      {HeroPROP::ATTACK_SPPED, level.Satk},
      {HeroPROP::CRITICAL, level.Crt},
      {HeroPROP::DEFENCE, level.Def},
      {HeroPROP::EXPLORE, level.Srch},
      {HeroPROP::TREAT, level.Heal},
      {HeroPROP::WORK, level.Wrk},
      {HeroPROP::ENERGY_RECOVER, level.PowerRecover},
      {HeroPROP::ENERGY_MULTIPLE, level.PowerConsume},
      {HeroPROP::WATER_CONSUME, level.WaterConsume},
      {HeroPROP::FOOD_CONSUME, level.FoodConsume},
      {HeroPROP::RADIATION_DEFENCE, level.RadioationResist},
      {HeroPROP::LOAD, design.Get<game::RoleFix>(hero.heroID).maxWeight},
      {HeroPROP::WORK_VAL, WorkValue(design, hero)},
  };
  json::array records;
  for (const auto& [id, value] : attributes) records.push_back(json::object{{"id", int(id)}, {"val", value}});
  return records;
}

}  // namespace

json::array HeroRecords(const Player& player) {
  json::array records;
  for (const Hero& hero : player.account.heroes) {
    records.push_back(WriteNested(hero));
    records.back().as_object()["props"] = Attributes(player.design, hero);
  }
  return records;
}

json::array TrainingRecords(const Player& player) {
  json::array records;
  for (const Hero& hero : player.account.heroes) {
    records.push_back(json::object{{"heroGUID", hero.heroGUID},
                                   {"trainType", kWorkLevelTraining},
                                   {"trainID", 0},
                                   {"level", hero.workLevel},
                                   {"exp", hero.workExp}});
  }
  return records;
}

int FoodForTheNight(const Player& player) {
  int food = 0;
  for (const Hero& hero : player.account.heroes) food += player.design.Get<game::BioLevelFix>(hero.level).FoodConsume;
  return food;
}

int WorkTime(const Player& player, const Building& building, int points, std::vector<std::string> heroGUIDs) {
  if (heroGUIDs.empty()) {
    const size_t needed = std::max(1, player.LevelOf(building).WorkerCount);
    for (const Hero& hero : player.account.heroes) {
      if (heroGUIDs.size() < needed) heroGUIDs.push_back(hero.heroGUID);
    }
  }
  int perMinute = 0;
  for (const std::string& guid : heroGUIDs) perMinute += WorkValue(player.design, *player.FindHero(guid));
  return std::max(1, static_cast<int>(std::ceil(points * 60.0 / std::max(1, perMinute))));
}

}  // namespace services
