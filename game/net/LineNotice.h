// LineNotice tells the player at the edge of the screen that the game is trying to get a lost line back. The notice
// asks no question and blocks no input.
#pragma once

#include "engine/core/Ref.h"
#include "game/Common.h"
#include "game/data/tables/TxT.h"

namespace game {

class LineNotice {
 public:
  void Show(Object& owner, TxT words);  // until Hide, or until the owner is destroyed
  void Reword(TxT words);               // does nothing while no notice is shown
  void Hide();

 private:
  Ref<Object> notice_;
};

}  // namespace game
