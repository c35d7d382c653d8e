// The facade's commands around a teaching match.
#pragma once

#include "game/Common.h"
#include "game/app/GameScene.h"
#include "game/framework/Commands.h"

namespace game {

class PVE_Teach_Finish : public SingleCmd {
 public:
  FIELDS(PVE_Teach_Finish)

  void Execute(INotice& notice) override {
    HOOK_INLINE(&PVE_Teach_Finish::Execute, this, notice);
    if (GameScene* scene = GameScene::scene()) scene->ToScene(GameSceneID::Main_Motel);
  }
};

}  // namespace game
