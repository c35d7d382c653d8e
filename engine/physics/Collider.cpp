/*
 * A collider's local shape is scaled by its object, and the result feeds both the world bounds and
 * the ray test for boxes, so the two agree on size. Rotation is applied only there, not in the
 * scaled shape. Switching a collider on or off enters it into its world's CollisionWorld or takes
 * it out.
 */
#include "engine/physics/Collider.h"

#include "engine/physics/CollisionWorld.h"
#include "engine/scene/Object.h"
#include "engine/scene/TypeTable.h"

namespace engine {
namespace {

Vec3 Abs(Vec3 v) {
  return {std::abs(v.x), std::abs(v.y), std::abs(v.z)};
}

}  // namespace

Shape Collider::ScaledShape() const {
  Shape shape = LocalShape();
  const Vec3 scale = Owner().WorldScale();
  shape.center = shape.center * scale;
  // A mirrored object has a negative scale, but sizes must stay positive.
  shape.size = Abs(shape.size * scale);
  Vec3& size = shape.size;
  if (shape.kind == Shape::Kind::Sphere) size = Vec3::One() * std::max({size.x, size.y, size.z});
  if (shape.kind == Shape::Kind::Capsule) {
    size.x = size.z = std::max(size.x, size.z);
    // A capsule is at least as high as it is wide, which keeps the straight part in WorldBounds
    // from becoming negative.
    size.y = std::max(size.y, size.x);
  }
  return shape;
}

Bounds Collider::WorldBounds() const {
  const Shape shape = ScaledShape();
  // Turning a sphere's box would only make it larger. The offset of its centre still turns with
  // the object.
  const Quat rotation = shape.kind == Shape::Kind::Sphere ? Quat() : Owner().Rotation();
  const Vec3 middle = Owner().Position() + Owner().Rotation() * shape.center;
  const Vec3 half = shape.size / 2;
  if (shape.kind == Shape::Kind::Capsule) {
    // The reach is that of the straight part plus the radius. Radius 0.5 and height 2, laid along
    // x, give 1, 0.5 and 0.5.
    const Vec3 reach = Abs(rotation * Vec3{0, half.y - half.x, 0}) + Vec3::One() * half.x;
    return {middle - reach, middle + reach};
  }
  const Vec3 reach =
      Abs(rotation * Vec3{half.x, 0, 0}) + Abs(rotation * Vec3{0, half.y, 0}) + Abs(rotation * Vec3{0, 0, half.z});
  return {middle - reach, middle + reach};
}

void Collider::OnEnabled() {
  PerWorld<CollisionWorld>().Add(*this);
}

void Collider::OnDisabled() {
  PerWorld<CollisionWorld>().Remove(*this);
}

std::optional<float> BoxCollider::Raycast(const Ray& ray, float length) const {
  const Shape shape = ScaledShape();
  const Quat back = Owner().Rotation().Inverse();
  // In the box's own frame its sides line up with the axes. The scale is already in the shape, so
  // distances remain those of the world.
  const Ray local{back * (ray.origin - Owner().Position()), back * ray.direction.Normalized()};
  const auto distance = Bounds{shape.center - shape.size / 2, shape.center + shape.size / 2}.Hit(local);
  return distance && *distance <= length ? distance : std::nullopt;
}

Shape MeshCollider::LocalShape() const {
  if (vertices.empty()) return {Shape::Kind::Mesh, center, {}};
  // Starting from a vertex keeps the origin out of the bounds.
  Bounds bounds{vertices.front(), vertices.front()};
  for (const Vec3& vertex : vertices) bounds.Include(vertex);
  return {Shape::Kind::Mesh, center + bounds.Center(), bounds.Size()};
}

TYPES(BoxCollider, SphereCollider, CapsuleCollider, MeshCollider, FlatCollider);

}  // namespace engine
