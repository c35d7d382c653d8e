// CameraRange says where on the ground the camera on its object may look. Its rectangles are in the world: x, z, width,
// depth.
#pragma once

#include "game/Common.h"

namespace game {

class CameraRange : public Component {
 public:
  Rect follow;                           // beyond it the camera stops following, so that a corner shows no empty land
  Rect pan;                              // larger than `follow`, because the player may have zoomed in
  Rect stray{-1000, -1000, 2000, 2000};  // the target stays this near to where the camera looks, whatever `follow` says
  std::vector<Vec3> exits;  // a target that comes near to one sees it above what lies at the bottom of the screen
  FIELDS(CameraRange, follow, pan, stray, exits)

  Vec3 Followed(Vec3 target) const;

  // PanningPlaces returns the places from which the camera, at its present height and angle, looks into `pan`.
  Bounds PanningPlaces() const;
};

}  // namespace game
