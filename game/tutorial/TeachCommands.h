// The facade's commands around a teaching match.
#pragma once

#include "game/Common.h"
#include "game/scene/GameScene.h"
#include "game/battle/LocalMatch.h"
#include "game/tutorial/Teach_PveModel.h"

namespace game {

class PVE_Teach_Start : public SingleCmd {
 public:
  FIELDS(PVE_Teach_Start)

  void Execute(INotice& notice) override {
    HOOK_INLINE(&PVE_Teach_Start::Execute, this, notice);
    if (Face::facade().HasModel<Teach_PveModel>()) PrepareLocalMatch(1);
  }
};

// The lesson in the supermarket, against a robot.
class PVE_SMK_Start : public SingleCmd {
 public:
  FIELDS(PVE_SMK_Start)

  void Execute(INotice& notice) override {
    HOOK_INLINE(&PVE_SMK_Start::Execute, this, notice);
    if (Face::facade().HasModel<Teach_PveModel>()) PrepareLocalMatch(2);
  }
};

class PVE_Teach_Finish : public SingleCmd {
 public:
  FIELDS(PVE_Teach_Finish)

  void Execute(INotice& notice) override {
    HOOK_INLINE(&PVE_Teach_Finish::Execute, this, notice);
    if (GameScene* scene = GameScene::scene()) scene->ToScene(GameSceneID::Main_Motel);
  }
};

}  // namespace game
