#include "tests/services/campaign/Fight.h"

#include <span>

#include "game/data/rules/NightRules.h"
#include "game/data/tables/rows/BuildType.h"

namespace services {
namespace {

// With these times the door loses about as much as in the game's own fights.
constexpr float kStep = 0.5f, kWayIntoRange = 2.5f, kWayUnderFire = 1;

struct Monster {
  float comesAt = 0;
  int health = 0;
  float nextBlow = 0;  // in so many seconds at the door
};

struct Target {
  Building building;
  int factor = 1;  // of its hit points by night
  int health = building.curHp * factor;
};

std::vector<Monster> MonstersOf(const game::MonsterWavesFix& night, const game::rules::MonsterStrength& strength) {
  std::vector<Monster> monsters;
  for (int wave = 0; wave < night.WaveNum; ++wave)
    for (int number = 1; number <= night.GroupNum; ++number) {
      const int hundredths = wave * night.WaveSpace + (wave * night.GroupNum + number) * night.GroupSpace;
      monsters.push_back(
          {kWayIntoRange + float(hundredths) / 100, strength.health, kWayUnderFire + strength.secondsPerBlow});
    }
  return monsters;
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
  const int fuel = home.Count(Fuel(0));

  std::vector<Monster> monsters = MonstersOf(night, strength);
  Target door{*home.Find(BuildType::DefenseDoor), design.Value<int>(Config::NightDefenseDoorHPMagnification)};
  Target tower{*home.Find(BuildType::SignalTower), design.Value<int>(Config::NightOtherBuildingHPMagnification)};
  float fireLeft = float(fuel * turret.period) / float(turret.consume), nextShot = float(turret.SPD);
  const auto length = float(design.Value<int>(Config::NightStayingTime));
  for (float now = 0; now < length && tower.health > 0; now += kStep) {
    const auto others = std::ranges::find_if(monsters, [now](const Monster& any) { return any.comesAt > now; });
    const std::span<Monster> here(monsters.begin(), others);
    Target& target = door.health > 0 ? door : tower;
    const size_t room = size_t(motel.LevelOf(target.building).MonsterCount);
    for (Monster& monster : here.first(std::min(room, here.size()))) {
      if ((monster.nextBlow -= kStep) > 0) continue;
      monster.nextBlow += strength.secondsPerBlow;
      target.health -= strength.blow;
    }
    const bool fires = !here.empty() && door.health > 0 && (fireLeft -= kStep) >= 0;
    if (!fires || (nextShot -= kStep) > 0) continue;
    nextShot = float(turret.SPD);
    for (Monster& monster : here) monster.health -= turret.Atk;
    std::erase_if(monsters, [](const Monster& monster) { return monster.health <= 0; });
  }

  // Most fights end before the night's fuel is burnt. The ledger counts all of it, as for a night asleep.
  game::SendDefenceModuleResultRequest report{.usedFuel = std::min(fuel, turret.totalConsume)};
  for (const Target& target : {door, tower})
    report.buildings.push_back({target.building.buildingGUID, std::max(0, target.health / target.factor)});
  return report;
}

}  // namespace services
