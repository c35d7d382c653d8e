// A notice in a stack of them: it slides in, stays a moment and slides out, and steps down for each that comes later.
#pragma once

#include "engine/animation/Tween.h"
#include "game/Common.h"

namespace game {

class SlidingLine : public Component {
 public:
  static constexpr float kSecondsApart = 0.1f;  // notices that come together

  float loaclY = 0;  // the local height that it has, or is on its way to
  FIELDS(SlidingLine, loaclY)

  Tween Slide(Vec2 from, float restX, float exitX);
  void StepDown();
};

}  // namespace game
