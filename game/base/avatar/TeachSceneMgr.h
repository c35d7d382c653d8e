// The supply boxes of the prologue, which the hero learns to break.
#pragma once

#include "engine/animation/Animator.h"
#include "game/Common.h"

namespace game {

enum class TeachSceneEnemyType { None, Box, Zombie };
ENUM(TeachSceneEnemyType, None, Box, Zombie)

class SourceEnemyView : public Component {
 public:
  TeachSceneEnemyType type = TeachSceneEnemyType::Box;
  Ref<Animator> anim;
  std::vector<Ref<Object>> drops;  // they come out one after another
  bool isSimple = false;           // sets itself up
  FIELDS(SourceEnemyView, type, anim, drops, isSimple)

  void Inital();
  void Dead();
  void OnStarted() override;

 private:
  Routine SpillDrops();
};

class TeachSceneMgr : public Component {
 public:
  std::vector<Ref<SourceEnemyView>> boxes;
  FIELDS(TeachSceneMgr, boxes)

  static TeachSceneMgr& GetInstance();  // made on first use in each scene
};

}  // namespace game
