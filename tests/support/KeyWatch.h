// KeyWatch runs in every story. It logs an error, so that the test fails, if the hero is hurt while a window that the
// player did not open takes the keys, or if Enter does nothing although an amber button is lit in front.
#pragma once

#include "game/Common.h"
#include "game/core/LevelScene.h"

namespace game {

class KeyWatch {
 public:
  KeyWatch();

 private:
  void BeforeKeys();
  void AfterKeys();

  bool isCovered_ = false, isAsked_ = false;
  double pressedAt_ = 0;
  Ref<LevelScene> scene_;  // the last scene in which the keys reached the game
  float health_ = 0;
};

// DeafButtons returns a line for each amber button that is lit in front, if Enter would press none of them.
std::vector<std::string> DeafButtons();

}  // namespace game
