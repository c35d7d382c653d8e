// Somebody at the keys on the island run. He looks at whatever he likes, but acts only by input.
#pragma once

#include "game/outings/island/PVEScene.h"
#include "tests/support/OnFoot.h"

namespace game {

struct IslandPlayer {
  static PVEScene& Run() { return *GameScene::Scene<PVEScene>(); }
  static bool IsOver() { return !GameScene::Scene<PVEScene>() || Run().player->isDead(); }

  // He strikes at what comes near on his way. False if he gets stuck or falls.
  [[nodiscard]] static bool WalkTo(Vec3 goal, FunctionRef<bool()> arrived);
  // The nearest thing of that kind on this island. False if there is none, or he cannot have it.
  static bool Take(GoodsType kind);
  static bool TakeSomeLoot() { return Take(GoodsType::ThingSearchList) || Take(GoodsType::ThingPick); }
  // The way off the island where he stands, the `place`-th of the run. On the last one it leads home.
  [[nodiscard]] static bool Cross(size_t place);
  static bool LetHimselfBeKilled();
  static void MakeTough();                     // for stories that do not hang on his luck
  [[nodiscard]] static bool LeaveByTheExit();  // for those that do not hang on his way there
};

}  // namespace game
