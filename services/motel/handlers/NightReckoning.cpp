#include "services/motel/handlers/NightReckoning.h"

#include "game/data/tables/rows/BuildType.h"

namespace services {

NightCosts ReckonNight(const Player& player) {
  return ReckonNight(player, player.account.resource.fuel);
}

NightCosts ReckonNight(const Player& player, int fuel) {
  const Building* door = player.FindFinished(BuildType::DefenseDoor);
  if (!door) return {};
  const Design& design = player.design;
  const int waves = game::rules::WaveRowOf(player.account.day.dayCount, design.Value<int>(Config::NightMonsterMaxDays));
  const int turret = game::rules::WeaponRowOf(door->buildingLvID, door->skillLvID);
  std::vector<game::rules::YardBuilding> yard;
  for (const Building& building : player.account.buildings)
    if (&building != door && building.Finished())
      yard.push_back({building.buildingGUID, &player.LevelOf(building), building.curHp});
  return game::rules::ReckonNight(
      {.monsters = design.Get<game::MonsterLevelFix>(game::rules::kMonsterLevelRows + std::max(1, player.TowerLevel())),
       .waves = design.Get<game::MonsterWavesFix>(waves),
       .door = player.LevelOf(*door),
       .turret = design.Get<game::DefenseGateFix>(turret),
       .doorHitPoints = door->curHp,
       .fuel = fuel,
       .day = player.account.day.dayCount,
       .yard = std::move(yard)},
      design.All<game::ConfigFix>());
}

}  // namespace services
