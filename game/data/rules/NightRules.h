// How strong a night's monsters are, and what a night costs that the player does not watch. The game uses the strength
// in the fight, and shows the costs before the player goes to sleep; the server uses both.
#pragma once

#include <algorithm>
#include <string>
#include <vector>

#include "game/data/rules/Refusal.h"
#include "game/data/tables/rows/Buildings.h"
#include "game/data/tables/rows/Config.h"
#include "game/data/tables/rows/Defence.h"

namespace game::rules {

inline constexpr int kMonsterLevelRows = 1000;  // the row of a signal tower's level is this plus the level

constexpr int WaveRowOf(int day, int lastRow) {
  return lastRow < day ? lastRow : std::max(day, 1);
}

// WeaponRowOf returns the row of the door's weapon: that of the door's own level, or of the weapon's if it has been
// raised further.
constexpr int WeaponRowOf(int doorLevelID, int skillLevelID) {
  return std::max(doorLevelID, skillLevelID);
}

// NextWeapon returns the next level of a weapon, or null if it is the best.
inline const DefenseGateFix* NextWeapon(const DefenseGateFix& weapon, const Table<DefenseGateFix>& weapons) {
  for (const auto& [id, next] : weapons)
    if (next->Level == weapon.Level + 1) return next.get();
  return nullptr;
}
inline Refusal MayRaiseWeaponTo(const DefenseGateFix* next, int doorLevel) {
  if (!next) return Refusal::HighestLevel;
  return doorLevel < next->NeedBuildingLevel ? Refusal::LevelTooLow : Refusal::None;
}
inline std::array<ItemInfo, 2> PriceOf(const DefenseGateFix& weapon) {
  return {{{ItemType(weapon.Item1Type), weapon.Item1ID, weapon.Item1Count},
           {ItemType(weapon.Item2Type), weapon.Item2ID, weapon.Item2Count}}};
}

// SupperInPB returns the price of a supper that is ordered in, instead of so much food.
inline int SupperInPB(int food, const Table<ConfigFix>& config) {
  return int(float(food) * ValueIn<float>(config, Config::CostPBCoefficient));
}

struct MonsterStrength {
  int health = 0, blow = 0;
  float secondsPerBlow = 0;
};

inline MonsterStrength StrengthOf(const MonsterLevelFix& level, const MonsterWavesFix& night) {
  return {.health = level.BasicHP * night.HP / 100,
          .blow = level.BasicATK * night.ATK / 100,
          .secondsPerBlow = float(level.BasicSPD / 100 * night.SPD) / 100};
}

// AreBig says whether the monsters of this night are few but strong. Sending robots is worth its price then.
constexpr bool AreBig(const MonsterWavesFix& night) {
  return night.HP >= 300;
}

// YardBuilding is a finished building behind the defence door.
struct YardBuilding {
  std::string guid{};
  const BuildingLvFix* level = nullptr;
  int hitPoints = 0;
};

// NightSides is all that decides a night: the monsters, the defence door with its turret, and the buildings behind it.
struct NightSides {
  const MonsterLevelFix& monsters;
  const MonsterWavesFix& waves;
  const BuildingLvFix& door;
  const DefenseGateFix& turret;
  int doorHitPoints = 0, fuel = 0;
  int day = 0;
  std::vector<YardBuilding> yard{};
};

struct YardDamage {
  std::string guid{};
  int hitPoints = 0;
};

struct NightCosts {
  int fuel = 0;
  int fuelOnWatch = 0;           // with so much, the turret fires until the last monster has fallen
  int doorDamage = 0;            // hit points, perhaps more than the door has
  bool defeatsTheWatch = false;  // the door would probably fall on watch, too
  std::vector<YardDamage> yard{};
};

// ReckonNight returns the costs of a night that the player sleeps through or leaves in the middle. A watch never costs
// a building more.
NightCosts ReckonNight(const NightSides& sides, const Table<ConfigFix>& config);

// BurnFuel returns the fuel that a turret uses now, after firing for `sinceCharge` seconds since its last charge. A new
// charge sets `sinceCharge` back to 0.
int BurnFuel(float& sinceCharge, float secondsOfACharge, int fuelOfACharge, int fuelLeft);

}  // namespace game::rules
