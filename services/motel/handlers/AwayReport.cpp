// The away report adds up what comes in during an absence, and is pushed at the player's return until the player has
// read it. After a return at night it comes in the morning, once the night is settled and the guests have paid.
#include <climits>
#include <cmath>

#include "game/data/tables/rows/BuildType.h"
#include "services/motel/DayClock.h"
#include "services/motel/Feature.h"
#include "services/motel/Heroes.h"

namespace services {
namespace {

constexpr int kLeastAbsenceSeconds = 300;  // a shorter absence is a lost line, or a restart
constexpr int kReportedAttributes = 9;

struct HeroSnapshot {
  std::string heroGUID{};
  std::vector<float> attributes{};  // by HeroPROP, from 1
  int workLevel = 0;
  FIELDS(HeroSnapshot, heroGUID, attributes, workLevel)
};

struct Absence {
  int seconds = 0, water = 0, fuel = 0, pb = 0, doorDamage = 0;
  int wages = 0;                           // from agent work, in PB; `pb` is without them
  std::vector<HeroSnapshot> heroesThen{};  // as they were when the absence began
  bool awaitsMorning = false;
  FIELDS(Absence, seconds, water, fuel, pb, doorDamage, wages, heroesThen, awaitsMorning)
};

HeroSnapshot SnapshotOf(const Player& player, const Hero& hero) {
  HeroSnapshot growth{.heroGUID = hero.heroGUID, .workLevel = hero.workLevel};
  for (int id = 1; id <= kReportedAttributes; ++id)
    growth.attributes.push_back(AttributeOf(player, hero, game::HeroPROP(id)));
  return growth;
}

json::array HeroGains(const Player& player) {
  json::array heroes;
  for (const HeroSnapshot& then : player.State<Absence>().heroesThen) {
    const Hero* hero = player.FindHero(then.heroGUID);
    if (!hero) continue;
    const HeroSnapshot now = SnapshotOf(player, *hero);
    json::array props;
    for (size_t i = 0; i < std::min(now.attributes.size(), then.attributes.size()); ++i) {
      const double gain = std::round(double(now.attributes[i] - then.attributes[i]) * 100) / 100;
      if (gain > 0) props.push_back(json::object{{"id", i + 1}, {"val", gain}});
    }
    const int levels = now.workLevel - then.workLevel;
    if (!props.empty() || levels > 0)
      heroes.push_back(
          json::object{{"heroGUID", then.heroGUID}, {"props", props}, {"work", json::object{{"level", levels}}}});
  }
  return heroes;
}

bool IsCounting(const Player& player) {
  return player.account.leftAt && (!player.isLooking || player.State<Absence>().awaitsMorning);
}

void NoteGain(Player& player, const Happening& gain) {
  if (!IsCounting(player) || ItemType(gain.type) != ItemType::Resource) return;
  Absence& absence = player.State<Absence>();
  const std::pair<ItemInfo, int&> counters[] = {
      {Water(0), absence.water}, {Fuel(0), absence.fuel}, {Pb(0), absence.pb}};
  for (const auto& [kind, sum] : counters) {
    if (kind.itemID == gain.id) sum += gain.amount;
  }
}

// NoteWages moves wages from `pb` to `wages`, because NoteGain has counted them as PB.
void NoteWages(Player& player, const Happening& work) {
  if (!IsCounting(player) || work.id != Pb(0).itemID) return;
  Absence& absence = player.State<Absence>();
  absence.wages += work.amount;
  absence.pb -= work.amount;
}

void NoteDamage(Player& player, const Happening& hurt) {
  if (IsCounting(player) && BuildType(hurt.id) == BuildType::DefenseDoor)
    player.State<Absence>().doorDamage += hurt.amount;
}

// NoteLeaving begins a new report. One that the player has not read yet goes on instead.
void NoteLeaving(Player& player, const Happening&) {
  Absence& absence = player.State<Absence>();
  if (absence.seconds > 0) return;
  absence = {};
  for (const Hero& hero : player.account.heroes) absence.heroesThen.push_back(SnapshotOf(player, hero));
}

void DropIfWithoutNews(Player& player) {
  Absence& absence = player.State<Absence>();
  const bool hasNews =
      absence.water || absence.fuel || absence.wages || absence.pb || absence.doorDamage || !HeroGains(player).empty();
  if (!hasNews) absence = {};
}

void PushAbsence(Player& player) {
  const Absence& absence = player.State<Absence>();
  if (absence.seconds == 0 || absence.awaitsMorning) return;
  const json::object history{{"time", absence.seconds},
                             {"heros", HeroGains(player)},
                             {"pump", json::object{{"water", absence.water}}},
                             {"tower", json::object{{"fuel", absence.fuel}}},
                             {"oem", json::object{{"score", absence.wages}}},
                             {"guest", json::object{{"pb", absence.pb}}},
                             {"defense", json::object{{"hp", absence.doorDamage}}}};
  player.Push("OnUpdateOfflineHistory", {{"history", history}});
}

void NoteReturn(Player& player, const Happening& back) {
  Absence& absence = player.State<Absence>();
  absence.seconds = int(std::min<int64_t>(int64_t(absence.seconds) + back.amount, INT_MAX));
  if (absence.seconds < kLeastAbsenceSeconds) absence = {};
  absence.awaitsMorning = absence.seconds > 0 && IsNight(player);
  if (absence.awaitsMorning) return;
  DropIfWithoutNews(player);
  PushAbsence(player);  // for a game that kept its line; after a sign-in the login burst has the report
}

void TellInTheMorning(Player& player, const Happening&) {
  if (!std::exchange(player.State<Absence>().awaitsMorning, false)) return;
  DropIfWithoutNews(player);
  PushAbsence(player);
}

Answer ClearHistory(Player& player) {
  player.State<Absence>() = {};
  return json::object{};
}

}  // namespace

FEATURE(AwayReport) {
  feature.Keeps<Absence>();
  feature.Hears(happened::kGained, NoteGain);
  feature.Hears(happened::kWorkedForHire, NoteWages);
  feature.Hears(happened::kHurt, NoteDamage);
  feature.Hears(happened::kLeft, NoteLeaving);
  feature.Hears(happened::kCameBack, NoteReturn);
  feature.Hears(happened::kDayBegan, TellInTheMorning);
  feature.AtLogin(PushAbsence);
  feature.Serves("logic.oemHandler.clearHistory", ClearHistory);
}

}  // namespace services
