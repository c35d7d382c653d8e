#include "game/base/scenery/StateLook.h"

#include "engine/physics/Collider.h"

namespace game {

void StateLook::OnLate() {
  if (!body) return;
  body->colour = tint;
  const Collider* walls = body->Owner().Get<Collider>();
  if (!plume || !walls) return;
  const Bounds box = walls->WorldBounds();
  plume->SetPosition({box.Center().x, box.max.y, box.Center().z});
}

void StateLook::OnDisabled() {
  if (body) body->colour = Color::White();
}

TYPES(StateLook);

}  // namespace game
