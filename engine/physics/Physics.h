// Physics answers questions about the colliders of the scene. It sees each one where it stood at the last physics step
// or Sync.
#pragma once

#include <optional>
#include <vector>

#include "engine/physics/Collider.h"
#include "engine/scene/Layers.h"

namespace engine {

class TypeTable;

struct ColliderFilter {
  uint32_t layers = Layers::kAll;
  bool triggers = true;
  bool movers = true;
};

struct RayHit {
  Collider* collider = nullptr;
  Vec3 point{};
  Vec3 normal{};
  float distance = 0;
};

class Physics {
 public:
  static constexpr float kGravity = 9.81f;

  // Raycast returns the nearest hit. A collider that the ray starts in is not hit.
  static std::optional<RayHit> Raycast(const Ray& ray, float length, ColliderFilter filter = {});

  // OverlapSphere and OverlapCapsule return colliders in the order in which they were switched on.
  static std::vector<Collider*> OverlapSphere(Vec3 center, float radius, ColliderFilter filter = {});
  static std::vector<Collider*> OverlapCapsule(Vec3 center, float radius, float height, ColliderFilter filter = {});

  // Sync brings all colliders to where their objects are now.
  static void Sync();
};

}  // namespace engine
