// CarBrakes stop a guest's car before people and behind another car. Nobody holds a car up for ever: the avatar and
// the heroes step aside, and after some seconds the car drives on.
#pragma once

#include "game/Common.h"

namespace game {

class GuestCarUnit;

class CarBrakes {
 public:
  // Throttle returns the share of its speed at which the car may drive in this frame. It must be called in each frame
  // in which the car drives. What is farther ahead than `reach` metres is not in the car's way.
  float Throttle(const GuestCarUnit& car, float reach);
  Vec3 Heading() const { return heading_; }  // also in reverse; zero before the car has moved

 private:
  float FreeWay(const GuestCarUnit& car, float reach) const;

  std::optional<Vec3> last_;  // where the car was in the last frame
  Vec3 heading_;
  float throttle_ = 1;
  float heldUpFor_ = 0;  // seconds
};

}  // namespace game
