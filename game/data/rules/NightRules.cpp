#include "game/data/rules/NightRules.h"

#include <cmath>
#include <tuple>

namespace game::rules {
namespace {

constexpr float kUnwatchedSurcharge = 1.25f;  // so that a watch is never the worse defence
constexpr int kAsleepToWatch = 2;             // a night asleep costs the door about twice what a watch does
constexpr size_t kMostHurtInTheYard = 2;      // buildings a night

// MostTakenFrom leaves so many hit points that the building no longer works, but one or two repair kits restore it.
int MostTakenFrom(const YardBuilding& building) {
  return building.hitPoints - std::max(1, building.level->LeastWorkHP - 1);
}

// Turn decides among buildings that attract monsters equally, so that each night others are attacked first.
uint32_t Turn(const YardBuilding& building, int day) {
  uint32_t turn = 2166136261u ^ uint32_t(day);
  for (const char letter : building.guid) turn = (turn ^ uint8_t(letter)) * 16777619u;
  return turn ^ turn >> 15;
}

// ReckonYard distributes the damage that the fallen door has not stopped. `health` is that damage in the hit points of
// the night, `healthOfAHitPoint` how many of these a building's hit point is worth.
std::vector<YardDamage> ReckonYard(const NightSides& sides, int health, int healthOfAHitPoint) {
  std::vector<YardBuilding> prey = sides.yard;
  std::erase_if(prey, [](const YardBuilding& any) { return any.level->EagerPoint == 0 || MostTakenFrom(any) <= 0; });
  std::ranges::sort(prey, {}, [&](const YardBuilding& any) {
    return std::tuple(-any.level->EagerPoint, Turn(any, sides.day), any.guid);
  });
  prey.resize(std::min(prey.size(), kMostHurtInTheYard));

  std::vector<YardDamage> damage;
  for (const YardBuilding& building : prey) {
    const int taken = std::min(MostTakenFrom(building), health / healthOfAHitPoint);
    if (taken > 0) damage.push_back({building.guid, taken});
    health -= taken * healthOfAHitPoint;
  }
  return damage;
}

// FuelOnWatch assumes that the turret fires from the arrival of a wave's first monster to the fall of its last one, or
// until the next wave is there. It reckons one charge more than that takes, for monsters that linger on their way.
int FuelOnWatch(const MonsterWavesFix& waves, const DefenseGateFix& turret, float lifetime) {
  const float arrival = float(waves.GroupSpace) / 100, pause = float(waves.WaveSpace) / 100;
  const float ofAWave = float(waves.GroupNum - 1) * arrival + lifetime;
  const float toTheNext = float(waves.GroupNum) * arrival + pause;
  const float seconds = float(waves.WaveNum - 1) * std::min(ofAWave, toTheNext) + ofAWave;
  const int charges = 1 + int(seconds) / std::max(1, turret.period);
  return std::min(charges * turret.consume, turret.totalConsume);
}

}  // namespace

// ReckonNight lets each monster strike the door until the turret has killed it. For the share of the night that the
// fuel does not cover, as many monsters as there is room for at the door strike without a pause. Damage that the door
// cannot take goes on into the yard.
NightCosts ReckonNight(const NightSides& sides, const Table<ConfigFix>& config) {
  const MonsterStrength monster = StrengthOf(sides.monsters, sides.waves);
  const DefenseGateFix& turret = sides.turret;

  const int fuel = sides.doorHitPoints > 0 ? std::clamp(sides.fuel, 0, turret.totalConsume) : 0;
  const float fuelled = float(fuel) / float(std::max(1, turret.totalConsume));
  const int monsters = sides.waves.GroupNum * sides.waves.WaveNum;
  const float lifetime = std::ceil(float(monster.health) / float(std::max(1, turret.Atk))) * float(turret.SPD);
  const float underFire = float(monsters) * lifetime * kUnwatchedSurcharge;
  const int unhindered = std::min(monsters, sides.door.MonsterCount) * ValueIn<int>(config, Config::NightStayingTime);
  const float seconds = std::lerp(std::max(float(unhindered), underFire), underFire, fuelled);
  const auto healthLostIn = [&monster](float time) {
    return int(time / std::max(monster.secondsPerBlow, 0.1f)) * monster.blow;
  };
  const int health = healthLostIn(seconds);
  const int fuelOnWatch = FuelOnWatch(sides.waves, turret, lifetime);
  const int threat = sides.fuel < fuelOnWatch ? health : healthLostIn(underFire);

  const int doorFactor = std::max(1, ValueIn<int>(config, Config::NightDefenseDoorHPMagnification));
  const int yardFactor = std::max(1, ValueIn<int>(config, Config::NightOtherBuildingHPMagnification));
  return {.fuel = fuel,
          .fuelOnWatch = fuelOnWatch,
          .doorDamage = health / doorFactor,
          .defeatsTheWatch = threat / doorFactor >= sides.doorHitPoints * kAsleepToWatch,
          .yard = ReckonYard(sides, std::max(0, health - sides.doorHitPoints * doorFactor), yardFactor)};
}

int BurnFuel(float& sinceCharge, float secondsOfACharge, int fuelOfACharge, int fuelLeft) {
  if (sinceCharge < secondsOfACharge) return 0;
  sinceCharge = 0;
  return std::min(fuelLeft, fuelOfACharge);
}

}  // namespace game::rules
