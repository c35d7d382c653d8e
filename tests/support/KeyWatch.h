// Looks on in every story and complains, so that the test fails, if somebody is hurt while a window that has come
// unasked holds the keys, or if Enter does nothing though an amber button is lit in front.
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
  Ref<LevelScene> scene_;  // in which the game has had the keys
  float health_ = 0;
};

// A line for each amber button that is lit in front, if Enter would press none of them.
std::vector<std::string> DeafButtons();

}  // namespace game
