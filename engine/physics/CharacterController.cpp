// CharacterController moves in strides shorter than its own radius, so that it passes through nothing. After each
// stride it steps out of the colliders that it has entered.
#include "engine/physics/CharacterController.h"

#include "engine/core/Clock.h"
#include "engine/physics/CollisionWorld.h"
#include "engine/scene/TypeTable.h"

namespace engine {
namespace {

constexpr int kMostPushes = 6;
constexpr int kMostStrides = 1000;
constexpr int kRoomRings = 40;  // each ring is one radius further out
constexpr int kRoomDirections = 16;
constexpr float kTolerance = 0.001f;

bool GivesWay(const Collider& collider) {
  const auto* figure = dynamic_cast<const CharacterController*>(&collider);
  return figure && figure->givesWay;
}

}  // namespace

void CharacterController::Move(Vec3 motion) {
  if (!IsRunning() || !std::isfinite(motion.SqrLength())) return;
  const Shape shape = ScaledShape();
  const float stride = shape.size.x / 4;
  if (stride <= 0) return;

  const int strides = int(std::clamp(std::ceil(motion.Length() / stride), 1.f, float(kMostStrides)));
  const Vec3 offset = Owner().Rotation() * shape.center;
  Vec3 middle = Owner().Position() + offset;
  for (int i = 0; i < strides; ++i) middle = Resolve(middle + motion / float(strides), shape);
  Owner().SetPosition(middle - offset);
  if (grounded_) fallSpeed_ = 0;
}

void CharacterController::MoveWithGravity(Vec3 velocity) {
  if (!IsRunning()) return;
  fallSpeed_ += Physics::kGravity * Clock::Delta();
  Move(Vec3{velocity.x, -fallSpeed_, velocity.z} * Clock::Delta());
}

Vec3 CharacterController::Resolve(Vec3 middle, const Shape& shape) {
  const float leastGroundNormal = std::cos(slopeLimit * kDegToRad);
  grounded_ = false;
  for (int push = 0; push < kMostPushes; ++push) {
    Overlap deepest;
    for (const Overlap& overlap : PerWorld<CollisionWorld>().OverlapsOfCapsule(
             middle, shape.size.x / 2, shape.size.y, CollisionWorld::kSkin, {.triggers = false})) {
      if (overlap.other->Owner().IsInside(Owner()) || GivesWay(*overlap.other)) continue;
      grounded_ |= overlap.normal.y >= leastGroundNormal;
      if (overlap.depth > deepest.depth) deepest = overlap;
    }
    if (deepest.depth <= kTolerance) break;

    // No stride leads this deep, so something was put here. The shortest way out might be through the roof, or into the
    // ground.
    const std::optional<Vec3> room = deepest.depth > shape.size.x / 2 ? NearestRoom(middle, shape) : std::nullopt;
    if (room) {
      middle = *room;
      continue;
    }

    // Ground pushes the figure straight up, or it would creep downhill. A wall pushes it level, or it could climb the
    // wall.
    Vec3 way = deepest.normal;
    if (way.y >= leastGroundNormal)
      way = Vec3::Up();
    else if (way.y > 0)
      way = way.Flat().Normalized();
    middle += way * (deepest.depth / Dot(way, deepest.normal));
  }
  return middle;
}

// NearestRoom looks for a free place at the same height, with no further wall on the way there.
std::optional<Vec3> CharacterController::NearestRoom(Vec3 middle, const Shape& shape) const {
  constexpr ColliderFilter kScenery{.triggers = false, .movers = false};
  const float radius = shape.size.x / 2;
  for (int ring = 1; ring <= kRoomRings; ++ring) {
    for (int turn = 0; turn < kRoomDirections; ++turn) {
      const Vec3 way = Quat::Euler({0, 360.f * float(turn) / kRoomDirections, 0}) * Vec3{0, 0, -1};
      const float distance = radius * float(ring);
      const Vec3 place = middle + way * distance;
      const float heightOffTheGround = shape.size.y - radius;
      if (Physics::OverlapCapsule(place, radius, heightOffTheGround, kScenery).empty() &&
          !Physics::Raycast({middle, way}, distance, kScenery))
        return place;
    }
  }
  return std::nullopt;
}

TYPES(CharacterController);

}  // namespace engine
