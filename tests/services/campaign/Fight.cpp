/*
 * Plays a night on watch in steps of half a second and returns, as a request ready to send, what
 * the listed buildings have left and how much fuel was burnt. MonstersOf lays out the arrivals and
 * TargetsOf the victims, and FightAtTheDoor relies on the order of both. In a step the monsters
 * strike the first target that is not yet spared, and only then may the turret burn fuel and
 * shoot. The fight ends when the time is up, no monster is left, or no target has more to lose.
 */
#include "tests/services/campaign/Fight.h"

#include <span>

#include "game/data/rules/NightRules.h"
#include "game/data/tables/rows/BuildType.h"
#include "services/motel/handlers/NightReckoning.h"

namespace services {
namespace {

// These times, in seconds, make the door lose about as much as in the game's own fights.
constexpr float kStep = 0.5f, kWayIntoRange = 2.5f, kWayUnderFire = 1;

struct Monster {
  float comesAt = 0;
  int health = 0;
  float nextBlow = 0;  // seconds at the door until then
};

struct Target {
  std::string guid{};
  int hitPoints = 0, most = 0;  // at dusk; and the most that may be lost tonight
  int factor = 1;               // how often its hit points count at night
  size_t room = 0;              // for attackers
  int taken = 0;                // damage, in the hit points of the night

  // A target whose most is 0 is spared from the start, so monsters pass it over.
  bool IsSpared() const { return taken >= most * factor; }
  // Damage is rounded up to whole hit points: with factor 3, a taken of 7 costs (7 + 2) / 3 = 3 of
  // them.
  int Left() const { return hitPoints - (taken + factor - 1) / factor; }
};

std::vector<Monster> MonstersOf(const game::MonsterWavesFix& night, const game::rules::MonsterStrength& strength) {
  std::vector<Monster> monsters;
  for (int wave = 0; wave < night.WaveNum; ++wave)
    for (int number = 1; number <= night.GroupNum; ++number) {
      // The group spaces run on through the waves. With GroupNum 3, WaveSpace 1000 and GroupSpace
      // 200, the first monster of the second wave gets 1000 + (3 + 1) * 200 = 1800, and comes at
      // 2.5 + 18 = 20.5 seconds.
      const int hundredths = wave * night.WaveSpace + (wave * night.GroupNum + number) * night.GroupSpace;
      monsters.push_back(
          {kWayIntoRange + float(hundredths) / 100, strength.health, kWayUnderFire + strength.secondsPerBlow});
    }
  return monsters;
}

// TargetsOf lists the buildings in the order in which monsters attack them. None loses more than in a night that is
// slept through.
std::vector<Target> TargetsOf(Household& home) {
  const Player& motel = home.Motel();
  const NightCosts asleep = ReckonNight(motel);
  const auto target = [&](const Building& building, int most, Config factor) {
    return Target{building.buildingGUID, building.curHp, std::min(most, building.curHp), home.design.Value<int>(factor),
                  size_t(motel.LevelOf(building).MonsterCount)};
  };
  // The door must stand first, because FightAtTheDoor takes front() for it. A finished door is a
  // precondition.
  std::vector<Target> targets{
      target(*home.Find(BuildType::DefenseDoor), asleep.doorDamage, Config::NightDefenseDoorHPMagnification)};
  for (const game::rules::YardDamage& damage : asleep.yard)
    targets.push_back(
        target(*motel.FindBuilding(damage.guid), damage.hitPoints, Config::NightOtherBuildingHPMagnification));
  return targets;
}

}  // namespace

const game::DefenseGateFix& TurretOf(Household& home) {
  const Building door = *home.Find(BuildType::DefenseDoor);
  return home.design.Get<game::DefenseGateFix>(game::rules::WeaponRowOf(door.buildingLvID, door.skillLvID));
}

game::SendDefenceModuleResultRequest FightAtTheDoor(Household& home) {
  const Design& design = home.design;
  const Player& motel = home.Motel();
  const auto& night = design.Get<game::MonsterWavesFix>(
      game::rules::WaveRowOf(motel.account.day.dayCount, design.Value<int>(Config::NightMonsterMaxDays)));
  const auto strength = game::rules::StrengthOf(
      design.Get<game::MonsterLevelFix>(game::rules::kMonsterLevelRows + std::max(1, motel.TowerLevel())), night);
  const game::DefenseGateFix& turret = TurretOf(home);

  std::vector<Monster> monsters = MonstersOf(night, strength);
  std::vector<Target> targets = TargetsOf(home);
  const Target& door = targets.front();
  game::SendDefenceModuleResultRequest report;
  int fuel = home.Count(Fuel(0));
  float sinceCharge = 1, nextShot = float(turret.SPD);
  const auto length = float(design.Value<int>(Config::NightStayingTime));
  for (float now = 0; now < length && !monsters.empty(); now += kStep) {
    const auto target = std::ranges::find_if(targets, [](const Target& any) { return !any.IsSpared(); });
    if (target == targets.end()) break;
    // This needs the monsters in order of arrival: all before the first latecomer are here.
    // Erasing the dead keeps that order.
    const auto others = std::ranges::find_if(monsters, [now](const Monster& any) { return any.comesAt > now; });
    const std::span<Monster> here(monsters.begin(), others);
    for (Monster& monster : here.first(std::min(target->room, here.size()))) {
      if ((monster.nextBlow -= kStep) > 0) continue;
      // Adding to the rest, instead of starting afresh, keeps the average pace of blows even if it
      // is no multiple of kStep.
      monster.nextBlow += strength.secondsPerBlow;
      target->taken = std::min(target->taken + strength.blow, target->most * target->factor);
    }
    // The turret rests while nobody is in range, and for good once the door is down or the fuel
    // gone. The monsters go on striking.
    if (here.empty() || door.Left() <= 0 || fuel <= 0) continue;
    sinceCharge += kStep;
    const int burnt = game::rules::BurnFuel(sinceCharge, float(turret.period), turret.consume, fuel);
    fuel -= burnt;
    report.usedFuel += burnt;
    if ((nextShot -= kStep) > 0) continue;
    nextShot = float(turret.SPD);
    for (Monster& monster : here) monster.health -= turret.Atk;
    // The span here points into monsters, so the dead may be removed only after its last use in
    // the step.
    std::erase_if(monsters, [](const Monster& monster) { return monster.health <= 0; });
  }
  for (const Target& target : targets) report.buildings.push_back({target.guid, std::max(0, target.Left())});
  return report;
}

}  // namespace services
