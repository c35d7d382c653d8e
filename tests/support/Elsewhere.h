// Elsewhere is an empty scene that only says what the player is doing.
#pragma once

#include "game/core/LevelScene.h"

namespace game {

class Elsewhere : public LevelScene {
 public:
  Doing Now() const override { return doing; }
  void OnStarted() override {}

  Doing doing = Doing::Day;
  FIELDS(Elsewhere)
};

}  // namespace game
