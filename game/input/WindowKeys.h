// The window in front hears the keys first. What it leaves is the game's, which asks KeyInput.
#pragma once

#include "engine/input/Key.h"

namespace game {

class WindowKeys {
 public:
  WindowKeys();

 private:
  void Hear();
  static bool SayYes(Key key);
};

}  // namespace game
