// The facade's commands around the island run.
#pragma once

#include "game/Common.h"
#include "game/scene/GameScene.h"
#include "game/battle/LocalMatch.h"
#include "game/framework/Commands.h"

namespace game {

class PVE_Island_Start : public SingleCmd {
 public:
  FIELDS(PVE_Island_Start)

  void Execute(INotice& notice) override {
    HOOK_INLINE(&PVE_Island_Start::Execute, this, notice);
    PrepareLocalMatch(1);
  }
};

class PVE_Island_Finish : public SingleCmd {
 public:
  FIELDS(PVE_Island_Finish)

  void Execute(INotice& notice) override {
    HOOK_INLINE(&PVE_Island_Finish::Execute, this, notice);
    if (GameScene* scene = GameScene::scene()) scene->ToScene(GameSceneID::Main_Motel);
  }
};

}  // namespace game
