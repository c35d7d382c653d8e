// How strong a night's monsters are, and what a night costs that nobody watches. The game fights by the one, and tells
// the other before the player goes to sleep; the server reckons by both.
#pragma once

#include <algorithm>
#include <string>
#include <vector>

#include "game/data/rules/Refusal.h"
#include "game/data/tables/rows/Buildings.h"
#include "game/data/tables/rows/Config.h"
#include "game/data/tables/rows/Defence.h"

namespace game::rules {

inline constexpr int kMonsterLevelRows = 1000;  // plus the signal tower's level

constexpr int WaveRowOf(int day, int lastRow) {
  return lastRow < day ? lastRow : std::max(day, 1);
}

// The row of the door's weapon. It is as good as the door, or as it has been armed by itself if that is ahead.
constexpr int WeaponRowOf(int doorLevelID, int skillLevelID) {
  return std::max(doorLevelID, skillLevelID);
}

// What a weapon is raised to next, or null if it is the best.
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

struct MonsterStrength {
  int health = 0, blow = 0;
  float secondsPerBlow = 0;
};

inline MonsterStrength StrengthOf(const MonsterLevelFix& level, const MonsterWavesFix& night) {
  return {.health = level.BasicHP * night.HP / 100,
          .blow = level.BasicATK * night.ATK / 100,
          .secondsPerBlow = float(level.BasicSPD / 100 * night.SPD) / 100};
}

// Now and then few come, but strong ones. Then a robot is worth its price.
constexpr bool AreBig(const MonsterWavesFix& night) {
  return night.HP >= 300;
}

// A finished building behind the defence door.
struct YardBuilding {
  std::string guid{};
  const BuildingLvFix* level = nullptr;
  int hitPoints = 0;
};

// Who meets whom at the defence door, and what it protects.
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
  int doorDamage = 0;            // hit points, also beyond those that it has
  bool defeatsTheWatch = false;  // the door may well fall on watch, too
  std::vector<YardDamage> yard{};
};

// Of a night that is slept through, or left in the middle. A watch never costs more of any building.
NightCosts ReckonNight(const NightSides& sides, const Table<ConfigFix>& config);

// What a turret burns that has fired for so long since its last charge; `sinceCharge` begins anew with each.
int BurnFuel(float& sinceCharge, float secondsOfACharge, int fuelOfACharge, int fuelLeft);

}  // namespace game::rules
