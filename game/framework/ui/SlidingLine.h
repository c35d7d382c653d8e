// SlidingLine is a notice in a stack of them. It slides in, stays for a moment and slides out, and steps down for each
// later notice.
#pragma once

#include "engine/animation/Tween.h"
#include "game/Common.h"

namespace game {

class SlidingLine : public Component {
 public:
  static constexpr float kSecondsApart = 0.1f;  // between notices that come together

  float loaclY = 0;  // the local height that the line has, or is moving to
  FIELDS(SlidingLine, loaclY)

  Tween Slide(Vec2 from, float restX, float exitX);
  void StepDown();
  // StandStill stops the slide, or lets it go on: nobody can read a notice that is covered.
  void StandStill(bool still) const { still ? slide_.Pause() : slide_.Play(); }

 private:
  Tween slide_;
};

}  // namespace game
