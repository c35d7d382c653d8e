// A Collider gives its object a shape that others bump into or, as a trigger, one that notices what is inside.
// Its fields may be changed at any time; like a move of the object, that takes effect at the next physics step.
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/core/Math.h"
#include "engine/scene/Component.h"

namespace engine {

// A Shape is a collider's form in its object's own space.
struct Shape {
  enum class Kind { Box, Sphere, Capsule, Mesh, Flat };
  Kind kind = Kind::Box;
  Vec3 center{};
  Vec3 size{};  // of the box around it

  bool operator==(const Shape&) const = default;
};

class Collider : public Component {
 public:
  bool isTrigger = false;
  Vec3 center;
  // If `onlyLayer` names a layer when the collider is switched on, the collider meets only the solid ones on that
  // layer. This keeps a large trigger cheap.
  std::string onlyLayer;
  FIELDS(Collider, isTrigger, center, onlyLayer)

  virtual Shape LocalShape() const = 0;
  Shape ScaledShape() const;  // round shapes stay round: they take the largest scale
  Bounds WorldBounds() const;

  // Ticket is a number that the collider keeps while it stays switched on, and that is never used again. It is 0 while
  // the collider is off.
  uint64_t Ticket() const { return ticket_; }

  void OnEnabled() override;
  void OnDisabled() override;

 private:
  friend class CollisionWorld;
  uint64_t ticket_ = 0;
};

class BoxCollider : public Collider {
 public:
  Vec3 size = Vec3::One();
  FIELDS(BoxCollider, size)

  Shape LocalShape() const override { return {Shape::Kind::Box, center, size}; }

  // Raycast returns the distance at which the ray enters this one box, whatever lies in between.
  std::optional<float> Raycast(const Ray& ray, float length) const;
};

class SphereCollider : public Collider {
 public:
  float radius = 0.5f;
  FIELDS(SphereCollider, radius)

  Shape LocalShape() const override { return {Shape::Kind::Sphere, center, Vec3::One() * (2 * radius)}; }
};

// A CapsuleCollider is upright; the height includes the round ends.
class CapsuleCollider : public Collider {
 public:
  float radius = 0.5f;
  float height = 2;
  FIELDS(CapsuleCollider, radius, height)

  Shape LocalShape() const override { return {Shape::Kind::Capsule, center, {2 * radius, height, 2 * radius}}; }
};

// A MeshCollider is a hollow surface for scenery. Two meshes never touch each other. After changing the lists, switch
// the collider off and on.
class MeshCollider : public Collider {
 public:
  std::vector<Vec3> vertices;
  std::vector<int> triangles;  // three indices each
  FIELDS(MeshCollider, vertices, triangles)

  Shape LocalShape() const override;
};

// A FlatCollider is a rectangle in its object's x and y, for things on a canvas. It meets only other flat colliders, at
// any depth.
class FlatCollider : public Collider {
 public:
  Vec2 size{1, 1};
  FIELDS(FlatCollider, size)

  Shape LocalShape() const override { return {Shape::Kind::Flat, center, {size.x, size.y, 0}}; }
};

}  // namespace engine
