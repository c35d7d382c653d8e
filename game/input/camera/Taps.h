// Taps finds the taps and clicks that are meant for the scene.
#pragma once

#include <map>

#include "game/Common.h"

namespace game {

class Taps {
 public:
  // To be called in every frame. A tap counts only if it begins and ends beside all windows, and is no drag, which
  // turns the camera. Each finger counts on its own, because on a phone a thumb may rest on a plate.
  std::optional<Vec2> OfThisFrame();

 private:
  std::map<int, Vec2> pressedAt_;  // where each finger went down, if beside all windows
};

}  // namespace game
