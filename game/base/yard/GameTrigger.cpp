// GameTrigger, and small helpers around the base's colliders.
#include "game/base/yard/GameTrigger.h"

#include "game/core/Logger.h"

namespace game {

void Collider_ext::SetEnable(Collider* c, bool enabled) {
  HOOK(&Collider_ext::SetEnable, c, enabled);
  if (!c) return;
  if (enabled || c->Owner().IsActive())
    c->SetEnabled(enabled);
  else
    Logger::LogError("There are security issues with the current version, please use other ways!");
}

bool IsPlayer(const Collider* collider) {
  return collider && collider->Owner().tag == "Player";
}

TYPES(GameTrigger, Collider_ext);
LIVE_FIELDS(GameTrigger, TriggerEnter, TriggerStay, TriggerExit, CollisionEnter, CollisionStay, CollisionExit,
            MouseEnter, MouseExit);

}  // namespace game
