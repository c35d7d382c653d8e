// A Body makes movers of the colliders on its object and below it. Contacts are looked for around movers only: scenery
// never meets scenery. A body without a velocity does nothing else.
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
