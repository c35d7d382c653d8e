// A Halo is the glow in the air around a bulb or a flame. It lights nothing, and shows only while lamps burn.
#pragma once

#include "engine/core/Math.h"

namespace engine {

class SceneList;

struct Halo {
  Vec3 at{};
  float width = 1;
  Color colour{};

  void Submit(SceneList& list, const Mat4& placement) const;
};

}  // namespace engine
