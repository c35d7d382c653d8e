// Where on the ground the camera on its object may look. Rectangles are in the world: x, z, width, depth.
#pragma once

#include "game/Common.h"

namespace game {

class CameraRange : public Component {
 public:
  Rect follow;  // whoever is followed beyond it walks towards the picture's edge, so that a corner shows no empty land
  Rect pan;     // larger, since the player may have zoomed in
  FIELDS(CameraRange, follow, pan)

  Vec3 Followed(Vec3 target) const;

  // The places from which the camera, at its present height and angle, looks into `pan`.
  Bounds PanningPlaces() const;
};

}  // namespace game
