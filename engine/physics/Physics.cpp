/*
 * Hands the game's questions on to the CollisionWorld that PerWorld supplies, so that callers need
 * not know the collision library.
 */
#include "engine/physics/Physics.h"

#include "engine/physics/CharacterController.h"
#include "engine/physics/ColliderHitTester.h"
#include "engine/physics/CollisionWorld.h"
#include "engine/physics/TriggerRelay.h"
#include "engine/scene/TypeTable.h"

namespace engine {

std::optional<RayHit> Physics::Raycast(const Ray& ray, float length, ColliderFilter filter) {
  return PerWorld<CollisionWorld>().Raycast(ray, length, filter);
}

std::vector<Collider*> Physics::OverlapSphere(Vec3 center, float radius, ColliderFilter filter) {
  // A sphere is a capsule without a straight part: a radius of 3 gives a height of 6, and the two
  // round ends use up all of it.
  return OverlapCapsule(center, radius, 2 * radius, filter);
}

std::vector<Collider*> Physics::OverlapCapsule(Vec3 center, float radius, float height, ColliderFilter filter) {
  return PerWorld<CollisionWorld>().CollidersInCapsule(center, radius, height, filter);
}

void Physics::Sync() {
  PerWorld<CollisionWorld>().Sync();
}

}  // namespace engine
