// The supply boxes of the prologue, which the player learns to break open.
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
  std::vector<Ref<Object>> drops;  // what falls out of the box, one thing after another
  bool isSimple = false;           // the box sets itself up when it starts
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
