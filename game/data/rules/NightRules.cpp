#include "game/data/rules/NightRules.h"

#include <cmath>

namespace game::rules {
namespace {

constexpr float kUnwatchedSurcharge = 1.25f;  // so that sleeping is never the better defence

}  // namespace

// Each monster strikes the door until the turret has killed it. For the share of the night that the fuel does not
// cover, all that find room at the door strike without a pause. What the door cannot take goes to the tower.
NightCosts ReckonNight(const NightSides& sides, const Table<ConfigFix>& config) {
  const auto& [level, waves, door, turret, doorHitPoints, fuelInStock] = sides;
  const MonsterStrength monster = StrengthOf(level, waves);

  const int fuel = doorHitPoints > 0 ? std::clamp(fuelInStock, 0, turret.totalConsume) : 0;
  const float fuelled = float(fuel) / float(std::max(1, turret.totalConsume));
  const int monsters = waves.GroupNum * waves.WaveNum;
  const float lifetime = std::ceil(float(monster.health) / float(std::max(1, turret.Atk))) * float(turret.SPD);
  const float underFire = float(monsters) * lifetime * kUnwatchedSurcharge;
  const int unhindered = std::min(monsters, door.MonsterCount) * ValueIn<int>(config, Config::NightStayingTime);
  const float seconds = std::lerp(std::max(float(unhindered), underFire), underFire, fuelled);
  const int damage = int(seconds / std::max(monster.secondsPerBlow, 0.1f)) * monster.blow;

  const int doorFactor = std::max(1, ValueIn<int>(config, Config::NightDefenseDoorHPMagnification));
  const int towerFactor = std::max(1, ValueIn<int>(config, Config::NightOtherBuildingHPMagnification));
  return {.fuel = fuel,
          .doorDamage = damage / doorFactor,
          .towerDamage = std::max(0, damage - doorHitPoints * doorFactor) / towerFactor};
}

}  // namespace game::rules
