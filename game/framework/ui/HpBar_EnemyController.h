// HpBar_EnemyController is a plain health bar, with or without its percentage.
#pragma once

#include "engine/ui/Widgets.h"
#include "game/Common.h"

namespace game {

class HpBar_EnemyController : public Component {
 public:
  Ref<ui::Image> hpBar;
  Ref<ui::Text> showTxt;  // optional
  FIELDS(HpBar_EnemyController, hpBar, showTxt)

  void ShowHpBar_Rate(float rate);
};

}  // namespace game
