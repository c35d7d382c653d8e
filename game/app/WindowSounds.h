// Windows are heard as they open and close, however that comes about.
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
