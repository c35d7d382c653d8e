// WindowSounds plays a sound when a window opens or closes, for whatever reason.
#pragma once

#include "game/Common.h"

namespace game {

class WindowSounds : public Component {
 public:
  FIELDS(WindowSounds)

  void OnLate() override;

 private:
  int open_ = 0;
};

}  // namespace game
