// WindowKeys gives the keys to the window in front first. The game hears what the window leaves, through KeyInput.
#pragma once

#include "engine/input/Key.h"
#include "game/Common.h"

namespace game {

class WindowKeys {
 public:
  WindowKeys();

 private:
  void Hear();
  static bool SayYes(Key key);
};

}  // namespace game
