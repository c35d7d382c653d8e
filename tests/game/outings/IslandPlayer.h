// IslandPlayer plays the island. It may look at anything in the scene, but acts only by input.
#pragma once

#include "game/outings/island/PVEScene.h"
#include "tests/support/OnFoot.h"

namespace game {

struct IslandPlayer {
  static PVEScene& Run() { return *GameScene::Scene<PVEScene>(); }
  static bool IsOver() { return !GameScene::Scene<PVEScene>() || Run().player->isDead(); }

  // WalkTo strikes at what comes near on the way. It returns false if the hero gets stuck or dies.
  [[nodiscard]] static bool WalkTo(Vec3 goal, FunctionRef<bool()> arrived);
  // Take goes to the nearest thing of that kind on this island. It returns false if there is none, or if the hero
  // cannot get it.
  static bool Take(GoodsType kind);
  static bool TakeSomeLoot() { return Take(GoodsType::ThingSearchList) || Take(GoodsType::ThingPick); }
  // Cross takes the way off the `place`-th island of the line. On the last island that way leads home.
  [[nodiscard]] static bool Cross(size_t place);
  static bool LetHeroDie();
  static void MakeTough();                     // for stories that must not depend on luck
  [[nodiscard]] static bool LeaveByTheExit();  // for stories that do not test the way there
};

}  // namespace game
