// CameraEffect drains the colour from the picture of the camera on its object: for a lost night, or a death.
#pragma once

#include "engine/render/Camera.h"
#include "game/Common.h"

namespace game {

class CameraEffect : public Component {
 public:
  FIELDS(CameraEffect)

  // An `amount` of 0 leaves all colour, 1 none.
  void GrayScale(float amount) {
    HOOK_INLINE(&CameraEffect::GrayScale, this, amount);
    if (auto* camera = Owner().Get<Camera>()) camera->greyScale = Clamp01(amount);
  }
};

}  // namespace game
