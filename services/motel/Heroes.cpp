#include "services/motel/Heroes.h"

#include <cmath>

#include "game/data/tables/rows/HeroPROP.h"
#include "game/data/tables/rows/Heroes.h"
#include "services/motel/Feature.h"

namespace services {
namespace {

using game::HeroPROP;

// A gift of 10 points is the common measure; for building work it is 100.
std::vector<game::PropNet> Attributes(const Design& design, const Hero& hero) {
  const auto& level = design.Get<game::BioLevelFix>(hero.level);
  const auto& role = design.Get<game::RoleFix>(hero.heroID);
  const auto gifted = [](int value, int points, int common = 10) { return (value * points + common / 2) / common; };
  const std::pair<HeroPROP, float> attributes[] = {
      {HeroPROP::HP, gifted(level.Vit, role.physiquePoint)},
      {HeroPROP::ENERGY, gifted(level.Pow, role.staminaPoint)},
      {HeroPROP::MOVE_SPEED, level.Spd + 3 * (role.speedPoint - 10)},  // a third more would outrun everything
      {HeroPROP::ATTACK, gifted(level.Atk, role.powerPonint)},
      {HeroPROP::ATTACK_SPPED, level.Satk},
      {HeroPROP::CRITICAL, gifted(level.Crt, role.fightArtPoint)},
      {HeroPROP::DEFENCE, gifted(level.Def, role.defineAbilityPoint)},
      {HeroPROP::EXPLORE, gifted(level.Srch, role.searchAbilityPoint)},
      {HeroPROP::TREAT, gifted(level.Heal, role.healAtrPoint)},
      {HeroPROP::WORK, gifted(level.Wrk, role.makeAbilityPoint)},
      {HeroPROP::ENERGY_RECOVER, level.PowerRecover},
      {HeroPROP::ENERGY_MULTIPLE, level.PowerConsume},
      {HeroPROP::WATER_CONSUME, level.WaterConsume},
      {HeroPROP::FOOD_CONSUME, level.FoodConsume},
      {HeroPROP::RADIATION_DEFENCE, level.RadioationResist},
      {HeroPROP::LOAD, role.maxWeight},
      {HeroPROP::WORK_VAL, gifted(level.Wrk, role.buildPoint, 100)},
  };
  std::vector<game::PropNet> records;
  for (const auto& [id, value] : attributes) records.push_back({int(id), value});
  return records;
}

void PushHeroes(Player& player) {
  player.Push("OnUpdateHeros", {{"heros", HeroRecords(player)}});
}

void PushTraining(Player& player) {
  player.Push("OnUpdateTrains", {{"trains", TrainingRecords(player)}});
  player.PushActivities();
}

}  // namespace

float AttributeOf(const Player& player, const Hero& hero, HeroPROP attribute) {
  for (const game::PropNet& record : Attributes(player.design, hero)) {
    if (record.id == int(attribute)) return record.val;
  }
  return 0;
}

json::array HeroRecords(const Player& player) {
  json::array records;
  for (const Hero& hero : player.account.heroes) {
    records.push_back(WriteNested(hero));
    records.back().as_object()["props"] = WriteNested(Attributes(player.design, hero));
  }
  return records;
}

json::array TrainingRecords(const Player& player) {
  json::array records;
  for (const Hero& hero : player.account.heroes) {
    const game::TrainItemNet work{hero.heroGUID, int(game::TrainType::WorkLV), 0, hero.workLevel, hero.workExp};
    records.push_back(WriteNested(work));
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
  double perMinute = 0;
  for (const std::string& guid : heroGUIDs)
    perMinute += AttributeOf(player, *player.FindHero(guid), HeroPROP::WORK_VAL);
  return std::max(1, static_cast<int>(std::ceil(points * 60.0 / std::max(1.0, perMinute))));
}

FEATURE(Heroes) {
  feature.AtLogin(PushHeroes, Burst::Heroes);
  feature.AtLogin(PushTraining, Burst::Stock);
}

}  // namespace services
