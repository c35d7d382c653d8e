// What holds for the whole run: the frame rate, and the kind of device that the game is played on.
#pragma once

#include "game/Common.h"

namespace game {

enum class Platform { EDITOR, STANDALONE, MOBILE };
ENUM(Platform, EDITOR, STANDALONE, MOBILE)

struct GlobalConfig {
  static constexpr int FrameRate = 60;

  // STANDALONE listens to keys only, MOBILE to on-screen controls only; a checkout listens to both.
  Platform platform = Platform::EDITOR;
  FIELDS(GlobalConfig, platform)

  static GlobalConfig& Current() { return PerWorld<GlobalConfig>(); }
};

}  // namespace game
