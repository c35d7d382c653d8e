// TapWalk walks the avatar to the building, the lesson's spot, the begging dog or the ground that the player taps or
// clicks. Beside the dog it asks whether to feed her. A place is used by the next tap, as by the button on the main
// screen. A tap on the hero under the talk mark talks to that hero.
#pragma once

#include "game/Common.h"
#include "game/input/camera/Taps.h"

namespace game {

class CharactorView;

class TapWalk : public Component {
 public:
  FIELDS(TapWalk)

  void OnFrame() override;  // after SceneInput has stopped the avatar, and before the avatar takes its step

 private:
  void Choose(Object* thing, Vec3 ground);
  void PlanWay();
  void Follow(CharactorView& view);
  bool IsStuck();

  Taps taps_;
  Ref<Object> goal_;       // a building, a WorkSpot or the dog; null on the way to bare ground
  Vec3 end_;               // where the goal was when the way was planned
  std::vector<Vec3> way_;  // the corners that lie ahead, the last one first
  Vec3 last_;
  float stuckFor_ = 0;  // seconds
};

}  // namespace game
