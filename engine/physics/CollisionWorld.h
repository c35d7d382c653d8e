// CollisionWorld mirrors the colliders that are switched on in the collision library, which no other file sees.
// Only engine/physics uses it; the game asks Physics.
#pragma once

#include <memory>
#include <vector>

#include "engine/core/PerWorld.h"
#include "engine/physics/ContactReporter.h"
#include "engine/physics/Physics.h"

namespace engine {

struct Overlap {
  Collider* other = nullptr;
  Vec3 point{};
  Vec3 normal{};    // away from the other collider
  float depth = 0;  // below 0: a gap
};

class CollisionWorld {
 public:
  // Solid colliders nearer than kSkin count as touching, so that contact with the ground does not flicker.
  static constexpr float kSkin = 0.02f;

  CollisionWorld();
  ~CollisionWorld();

  void Add(Collider& collider);
  void Remove(Collider& collider);
  void Sync();

  std::optional<RayHit> Raycast(const Ray& ray, float length, ColliderFilter filter);

  std::vector<Collider*> CollidersInCapsule(Vec3 center, float radius, float height, ColliderFilter filter);

  // OverlapsOfCapsule returns everything within `reach` of an upright capsule, ordered by ticket. A mesh may be in it
  // more than once.
  std::vector<Overlap> OverlapsOfCapsule(Vec3 center, float radius, float height, float reach, ColliderFilter filter);

 private:
  struct Mirror;
  struct Library;

  void Step();
  std::vector<Contact> FindContacts();

  std::unique_ptr<Library> library_;
  std::vector<std::unique_ptr<Mirror>> mirrors_;  // ordered by ticket
  ContactReporter reporter_;
  uint64_t lastTicket_ = 0;
  uint32_t treeVersion_ = 0;
  bool hasNewcomers_ = false;
};

}  // namespace engine
