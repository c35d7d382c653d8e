// A Body flies straight on, also through colliders. The contact listeners on both sides decide what follows.
#include "engine/physics/Body.h"

#include "engine/core/Clock.h"
#include "engine/scene/TypeTable.h"

namespace engine {

void Body::OnStep() {
  if (velocity != Vec3{}) Owner().SetPosition(Owner().Position() + velocity * Clock::Delta());
}

TYPES(Body);

}  // namespace engine
