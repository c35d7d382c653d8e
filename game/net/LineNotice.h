// Says at the edge of the screen that a lost line is being tried again. It asks nothing and stops nothing.
#pragma once

#include "engine/core/Ref.h"
#include "game/Common.h"
#include "game/data/tables/TxT.h"

namespace game {

class LineNotice {
 public:
  void Show(Object& owner, TxT words);  // until Hide, or until the owner goes
  void Reword(TxT words);               // if it is shown
  void Hide();

 private:
  Ref<Object> notice_;
};

}  // namespace game
