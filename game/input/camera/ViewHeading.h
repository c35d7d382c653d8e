// ViewHeading turns a direction on the screen (x to the right, z up) into the one on the ground that the main camera
// shows there.
#pragma once

#include "engine/render/Camera.h"
#include "game/Common.h"

namespace game {

inline Quat ViewHeading() {
  const Camera* camera = Camera::Main();
  return Quat::Euler({0, camera ? camera->Owner().Rotation().EulerAngles().y : 0, 0});
}

}  // namespace game
