// The boxes of the story lesson, which the hero learns to break.
#pragma once

#include "game/Common.h"

namespace game {

struct SourceEnemyView : Component {
  FIELDS(SourceEnemyView)

  void Dead() {
    HOOK_INLINE(&SourceEnemyView::Dead, this);
    Owner().SetActive(false);
  }
};

struct TeachSceneMgr : Component {
  std::vector<Ref<SourceEnemyView>> boxes;
  FIELDS(TeachSceneMgr, boxes)
};

}  // namespace game
