// StoneView is a thrown stone. The rules move the stone level, tick by tick; the view glides after it, tumbles and
// drops.
#pragma once

#include "game/Common.h"

namespace game {

struct FlyItemWeapon;

class StoneView : public Component {
 public:
  FIELDS(StoneView)

  void Follow(std::shared_ptr<const FlyItemWeapon> stone);
  void OnFrame() override;

 private:
  std::shared_ptr<const FlyItemWeapon> stone_;
  Vec3 level_;  // the position without the arc
  float flown_ = 0, longestFlight_ = 1;
};

}  // namespace game
