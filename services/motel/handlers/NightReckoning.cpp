#include "services/motel/handlers/NightReckoning.h"

#include <cmath>

#include "game/data/rules/NightRules.h"

namespace services {
namespace {

constexpr float kUnwatchedSurcharge = 1.25f;  // so that sleeping is never the better defence

}  // namespace

// Each monster strikes the door until the turret has killed it. For the share of the night that the fuel does not
// cover, all that find room at the door strike without a pause. What the door cannot take goes to the tower.
NightCosts ReckonNight(const Player& player) {
  const Building* door = player.FindFinished(BuildType::DefenseDoor);
  if (!door) return {};
  const Design& design = player.design;
  const int row = game::rules::WaveRowOf(player.account.day.dayCount, design.Value<int>(Config::NightMonsterMaxDays));
  const auto& waves = design.Get<game::MonsterWavesFix>(row);
  const auto& level =
      design.Get<game::MonsterLevelFix>(game::rules::kMonsterLevelRows + std::max(1, player.TowerLevel()));
  const auto& turret = design.Get<game::DefenseGateFix>(game::rules::WeaponRowOf(door->buildingLvID, door->skillLvID));
  const game::rules::MonsterStrength monster = game::rules::StrengthOf(level, waves);

  const int fuel = door->curHp > 0 ? std::clamp(player.account.resource.fuel, 0, turret.totalConsume) : 0;
  const float fuelled = float(fuel) / float(std::max(1, turret.totalConsume));
  const int monsters = waves.GroupNum * waves.WaveNum;
  const float lifetime = std::ceil(float(monster.health) / float(std::max(1, turret.Atk))) * float(turret.SPD);
  const float underFire = float(monsters) * lifetime * kUnwatchedSurcharge;
  const int unhindered =
      std::min(monsters, player.LevelOf(*door).MonsterCount) * design.Value<int>(Config::NightStayingTime);
  const float seconds = std::lerp(std::max(float(unhindered), underFire), underFire, fuelled);
  const int damage = int(seconds / std::max(monster.secondsPerBlow, 0.1f)) * monster.blow;

  const int doorFactor = std::max(1, design.Value<int>(Config::NightDefenseDoorHPMagnification));
  const int towerFactor = std::max(1, design.Value<int>(Config::NightOtherBuildingHPMagnification));
  return {.fuel = fuel,
          .doorDamage = damage / doorFactor,
          .towerDamage = std::max(0, damage - door->curHp * doorFactor) / towerFactor};
}

}  // namespace services
