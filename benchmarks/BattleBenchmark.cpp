// BattleBenchmark times one tick of a match's simulation in the town, with 16 players who walk, loot and fight, and 60
// monsters. The budget is 0.3 ms.
#include <benchmark/benchmark.h>

#include "game/battle/map/PVPSceneMap.h"
#include "game/battle/rules/MonsterService.h"
#include "game/battle/rules/PlayerService.h"
#include "tests/support/Battles.h"
#include "tests/support/engine/WorldTest.h"

namespace game {
namespace {

struct CrowdedTown : WorldTest {
  static constexpr int kPlayers = 16, kMonsters = 60;

  explicit CrowdedTown(bool robots = false) {
    FillMatch(match, battle.sceneId, kPlayers, 0);
    for (const auto& role : match.roleNets)
      if (robots) MakeRobot(*role);
    battle.Start();
    // All players get enough health to survive, or the ticks would grow cheaper.
    for (PlayerEntity* player : AllPlayers()) {
      player->role().allRoleProps[Prop_PVP::HP].SetValue(0, 1'000'000, true);
      player->role().allRoleProps[Prop_PVP::RADIATION_DEFENCE].ReplaceValue(0, 0, true);
      player->truth().currHp = player->MaxHp();
      ramblers.emplace_back(uint32_t(player->number()));
    }
    const auto& monsters = battle.contexts.monster.GetEntities();
    for (std::mt19937 chance; monsters.size() < kMonsters;) {
      const GridNode& cell = *battle.map->allMap[0].cells[chance() % battle.map->allMap[0].cells.size()];
      const int kind = monsters[chance() % monsters.size()]->monsData().monsterId;
      if (static_cast<const GridNodePVP&>(cell).IsPassable())
        Service<MonsterService>().CreateMonster(kind, MonsterType::Normal, cell.nodeTSPosition, {0, 0, 1}, 3, 10, {},
                                                {});
    }
    for (MonsterEntity* monster : monsters) monster->monsData().HP = 1'000'000;
  }

  OutputFrame NextFrame() {
    OutputFrame frame{.frameNum = ++ticks};
    for (PlayerEntity* player : AllPlayers()) {
      frame.AddInput({.actorNr = player->number(), .inputIndex = ticks});
      ramblers[player->role().index].Play(*player, player->position(), frame.inputs.back());
    }
    return frame;
  }

  void TestBody() override {}

  RelayInfo match;
  BattleWorld battle{GameSceneID::PVP_Pharos_Wsl, match};
  std::vector<Rambler> ramblers;
  int ticks = 0;
};

// BattleTick plays ten minutes of a match; choosing the players' commands is included.
void BattleTick(benchmark::State& state) {
  CrowdedTown town;
  for (auto _ : state) town.battle.Reconcile(town.NextFrame());
}
BENCHMARK(BattleTick)->Unit(benchmark::kMicrosecond)->Iterations(9000);

// BattleTickOfRobots is BattleTick with sixteen behaviour trees that go through all their tempers.
void BattleTickOfRobots(benchmark::State& state) {
  CrowdedTown town(true);
  for (auto _ : state) town.battle.Reconcile({.frameNum = ++town.ticks});
}
BENCHMARK(BattleTickOfRobots)->Unit(benchmark::kMicrosecond)->Iterations(9000);

// Only tests compute the state's hash.
void BattleStateHash(benchmark::State& state) {
  CrowdedTown town;
  for (auto _ : state) benchmark::DoNotOptimize(town.battle.Hash().Value());
}
BENCHMARK(BattleStateHash)->Unit(benchmark::kMicrosecond);

}  // namespace
}  // namespace game
