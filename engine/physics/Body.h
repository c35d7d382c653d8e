// Movers are what contacts are looked for around: scenery never meets scenery. A body makes movers of the colliders
// on its object and below it; without a velocity it is just that mark.
#pragma once

#include "engine/scene/Object.h"

namespace engine {

class Mover {
 public:
  virtual ~Mover() = default;
};

class Body : public Component, public Mover {
 public:
  Vec3 velocity;
  FIELDS(Body, velocity)

  void OnStep() override;
};

}  // namespace engine
