/*
 * Works out what a hero can do from the hero's record in the account, the design tables and a kept
 * Growth record of gains and training. Grow and TrainingOf write to that record and push nothing
 * themselves. AttributesOf combines the sources afresh on every call, and AttributeOf, WorkTime
 * and HeroRecords build on it. Emblem levels come from the same training records and are looked up
 * as table rows by EmblemOf.
 */
#include "services/motel/Heroes.h"

#include <cmath>
#include <numeric>

#include "game/data/rules/BuildingRules.h"
#include "game/data/rules/Care.h"
#include "game/data/rules/Fighting.h"
#include "game/data/tables/rows/HeroPROP.h"
#include "game/data/tables/rows/Heroes.h"
#include "services/motel/Feature.h"
#include "services/motel/Gear.h"

namespace services {
namespace {

using game::HeroPROP;

// The list is keyed by heroGUID. GrowthOf searches it before adding, so a hero gets no second
// record.
struct Upbringing {
  std::vector<Growth> heroes{};
  FIELDS(Upbringing, heroes)
};

// The result points into the hero's own list, so adding another record to that list may leave it
// dangling. It is null if this type and id have no record.
game::TrainItemNet* FindTraining(const Player& player, const Hero& hero, game::TrainType type, int id) {
  return FindIn(GrowthOf(player, hero).trains,
                [&](const auto& known) { return known.trainType == int(type) && known.trainID == id; });
}

// GainIn adds growth and badge. A badge has the number of its attribute, and the work attribute also speeds up
// building.
float GainIn(const Player& player, const Hero& hero, HeroPROP attribute) {
  // Both work attributes share the gain and the badge stored under WORK, so a point grown there
  // counts for each of them.
  if (attribute == HeroPROP::WORK_VAL) attribute = HeroPROP::WORK;
  const auto* gain =
      FindIn(GrowthOf(player, hero).gains, [&](const auto& known) { return known.id == int(attribute); });
  // This relies on the order of HeroPROP: attributes numbered above TREAT get no badge points.
  const bool hasBadge = attribute <= HeroPROP::TREAT;
  return (gain ? gain->val : 0) +
         (hasBadge ? float(TrainingSoFar(player, hero, game::TrainType::EmblemUpdate, int(attribute)).exp) : 0);
}

void PushHeroes(Player& player) {
  player.Push("OnUpdateHeros", {{"heros", HeroRecords(player)}});
}

void PushTraining(Player& player) {
  player.Push("OnUpdateTrains", {{"trains", TrainingRecords(player)}});
  player.PushActivities();
}

}  // namespace

// The player is const, yet its state can be changed through it, so even a reading call may add an
// empty record. Adding one can move the list: don't hold the reference across a GrowthOf call for
// another hero.
Growth& GrowthOf(const Player& player, const Hero& hero) {
  std::vector<Growth>& all = player.State<Upbringing>().heroes;
  Growth* own = FindIn(all, [&](const Growth& growth) { return growth.heroGUID == hero.heroGUID; });
  return own ? *own : all.emplace_back(Growth{hero.heroGUID});
}

void Grow(const Player& player, const Hero& hero, HeroPROP attribute, float points) {
  // Returning before the search keeps a growth of zero from leaving an empty gain behind.
  if (points == 0) return;
  std::vector<game::PropNet>& gains = GrowthOf(player, hero).gains;
  game::PropNet* gain = FindIn(gains, [&](const auto& known) { return known.id == int(attribute); });
  (gain ? *gain : gains.emplace_back(game::PropNet{int(attribute)})).val += points;
}

game::TrainItemNet& TrainingOf(const Player& player, const Hero& hero, game::TrainType type, int id) {
  game::TrainItemNet* record = FindTraining(player, hero, type, id);
  return record ? *record
                : GrowthOf(player, hero).trains.emplace_back(game::TrainItemNet{hero.heroGUID, int(type), id});
}

// Returns a copy, so asking about something the hero has not trained adds no training record.
game::TrainItemNet TrainingSoFar(const Player& player, const Hero& hero, game::TrainType type, int id) {
  const game::TrainItemNet* record = FindTraining(player, hero, type, id);
  return record ? *record : game::TrainItemNet{};
}

std::vector<game::PropNet> AttributesOf(const Player& player, const Hero& hero) {
  const Design& design = player.design;
  std::vector<game::PropNet> records =
      game::rules::BornWith(design.Get<game::BioLevelFix>(hero.level), design.Get<game::RoleFix>(hero.heroID));
  const auto limit = float(game::rules::AttributeLimit(hero.level, design.All<game::ParameterFix>()));
  for (game::PropNet& record : records) {
    const float born = record.val;
    const float grown = std::round((born + GainIn(player, hero, HeroPROP(record.id))) * 100) / 100;
    // Growth is capped, but the value from birth is not. With a limit of 12, born 10 and a gain of
    // 2.346 round to 12.35 and end at 12, while born 15 with a gain of 1 stays at 15.
    if (grown > born + 0.005f) record.val = std::max(born, std::min(grown, limit));
  }
  // The emblem and the equipment come after the cap, so they are not held to the limit above.
  if (const auto* emblem = EmblemOf(player, hero, game::EmblemType::Work)) {
    for (const HeroPROP work : {HeroPROP::WORK, HeroPROP::WORK_VAL})
      game::rules::Raise(records, work, float(emblem->Value1));
  }
  WearGear(player, hero, records);
  return records;
}

// Builds the whole list for one value, so a caller that needs several attributes does better with
// AttributesOf. An attribute missing from the list counts as 0.
float AttributeOf(const Player& player, const Hero& hero, HeroPROP attribute) {
  for (const game::PropNet& record : AttributesOf(player, hero)) {
    if (record.id == int(attribute)) return record.val;
  }
  return 0;
}

const game::EmblemFix* EmblemOf(const Player& player, const Hero& hero, game::EmblemType type) {
  // Badge and emblem share one EmblemUpdate record: GainIn reads its exp, this its level. Without
  // a record the search is for level 0.
  const int level = TrainingSoFar(player, hero, game::TrainType::EmblemUpdate, int(type)).level;
  return player.design.Last<game::EmblemFix>(
      [&](const auto& row) { return row.EmblemType == type && int(row.EmblemLevel) == level; });
}

int EmblemPercent(const Player& player, const Hero& hero, game::EmblemType craft) {
  const game::EmblemFix* emblem = EmblemOf(player, hero, craft);
  return emblem ? emblem->PassiveSkillValue : 0;
}

int SavedBy(const Player& player, game::EmblemType craft) {
  int most = 0;
  // The best hero counts alone: 20 and 35 percent save 35, not 55.
  for (const Hero& hero : player.account.heroes) most = std::max(most, EmblemPercent(player, hero, craft));
  return most;
}

json::array HeroRecords(const Player& player) {
  json::array records;
  for (const Hero& hero : player.account.heroes) {
    records.push_back(WriteNested(hero));
    json::object& record = records.back().as_object();
    record["props"] = WriteNested(AttributesOf(player, hero));
    record["propRadiation"] = GrowthOf(player, hero).radiation;
    record["treated"] = GrowthOf(player, hero).treated;
  }
  return records;
}

json::array TrainingRecords(const Player& player) {
  json::array records;
  for (const Hero& hero : player.account.heroes) {
    // The work level is stored in the hero and not among the trains, so its record is put together
    // here, with id 0.
    const game::TrainItemNet work{hero.heroGUID, int(game::TrainType::WorkLV), 0, hero.workLevel, hero.workExp};
    records.push_back(WriteNested(work));
    for (const game::TrainItemNet& other : GrowthOf(player, hero).trains) records.push_back(WriteNested(other));
  }
  return records;
}

int FoodForTheNight(const Player& player) {
  int food = 0;
  for (const Hero& hero : player.account.heroes) food += player.design.Get<game::BioLevelFix>(hero.level).FoodConsume;
  return food;
}

int WorkTime(const Player& player, const Building& building, int points, const std::vector<std::string>& heroGUIDs) {
  const bool anyHero = heroGUIDs.empty();
  std::vector<float> paces;
  for (const Hero& hero : player.account.heroes) {
    if (!anyHero && std::ranges::count(heroGUIDs, hero.heroGUID) == 0) continue;
    paces.push_back(game::rules::PointsAMinute(AttributeOf(player, hero, HeroPROP::WORK_VAL),
                                               EmblemPercent(player, hero, game::EmblemType::Build_BuildAbility)));
  }
  if (anyHero) {
    std::ranges::sort(paces, std::greater{});
    // At least one hero works, even if the table asks for none. With paces of 3, 5 and 4 and a
    // WorkerCount of 2, the sum below is 5 + 4 = 9 points a minute. A named crew is not cut down.
    paces.resize(std::min(paces.size(), size_t(std::max(1, player.LevelOf(building).WorkerCount))));
  }
  const float perMinute = std::accumulate(paces.begin(), paces.end(), 0.f);
  // The lower bound of 1 point a minute covers an empty crew, and the result is at least one
  // second.
  return std::max(1, game::rules::WorkTime(points, std::max(1.f, perMinute)));
}

FEATURE(Heroes) {
  // The first step gives every hero a record when the account gets this state; heroes who join
  // later get theirs from GrowthOf.
  feature.Keeps<Upbringing>([](Player& player) {
    for (const Hero& hero : player.account.heroes) GrowthOf(player, hero);
  });
  feature.AtLogin(PushHeroes, Burst::Heroes);
  feature.AtLogin(PushTraining, Burst::Stock);
}

}  // namespace services
