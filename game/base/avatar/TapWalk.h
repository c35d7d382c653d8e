// TapWalk walks the avatar to the building that the player taps or clicks. The next tap uses the building, as the
// button on the main screen does.
#pragma once

#include "game/base/building/BuildCell.h"
#include "game/input/camera/Taps.h"

namespace game {

class CharactorView;

class TapWalk : public Component {
 public:
  FIELDS(TapWalk)

  void OnFrame() override;  // after SceneInput has stopped the avatar, and before the avatar takes its step

 private:
  static BuildCell* BuildingAt(Vec2 onScreen);
  void Choose(BuildCell& building);
  void Follow(CharactorView& view);
  bool IsStuck();

  Taps taps_;
  Ref<BuildCell> goal_;
  std::vector<Vec3> way_;  // the corners that lie ahead, the last one first
  Vec3 last_;
  float stuckFor_ = 0;  // seconds
};

}  // namespace game
