// GroundTest is the fixture of battles of two players in a place that the test draws.
#pragma once

#include "game/battle/monsters/Monster.h"
#include "game/battle/places/BattlePlace.h"
#include "tests/game/battle/BattleTest.h"

namespace game {

class GroundTest : public BattleTest {
 protected:
  // The first player is the local one, and starts on the more southern or western '@'.
  void Draw(const std::string& rows, const std::string& header = "") {
    battle.reset();
    FillMatch(match, GameSceneID::PVP_Fuel_Hsp, 2, 1);
    battle = std::make_unique<BattleWorld>(GameSceneID::PVP_Fuel_Hsp, match);
    battle->LoadPlace(BattlePlace::Read(
        "Test", "scene 18\nset park\nmiddle 0,0\nthorns 120\n" + header + "\narea main at 0 0" + rows));
    battle->goods->root = root;
    battle->Start();
    std::tie(ada, bob) = std::tie(AllPlayers()[0], AllPlayers()[1]);
  }

  SceneGoods& Things() { return *battle->goods; }
  const std::vector<MonsterEntity*>& Monsters() { return battle->contexts.monster.GetEntities(); }

  // TicksUntil returns -1 if the condition does not come to hold.
  int TicksUntil(FunctionRef<bool()> condition, int most = 2500) {
    for (int ticks = 0; ticks <= most; ++ticks, Tick())
      if (condition()) return ticks;
    return -1;
  }

  Ref<Object> root;  // if set, things get figures below it
};

}  // namespace game
