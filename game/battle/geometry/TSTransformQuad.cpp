#include "game/battle/geometry/TSTransformQuad.h"

#include "game/battle/geometry/TSVectorExtensions.h"

namespace game {
namespace {

// HalfAngle returns the cosine and sine of half the angle of a unit vector. It computes the larger one by a root and
// the other from the larger, which keeps both precise.
FPVec2 HalfAngle(FPVec2 unit) {
  const FP larger = Sqrt((1 + Abs(unit.x)) / 2);
  const FP smaller = Abs(unit.y) / (larger * 2);
  const FPVec2 half = unit.x >= 0 ? FPVec2{larger, smaller} : FPVec2{smaller, larger};
  return {half.x, unit.y < 0 ? -half.y : half.y};
}

FPQuat LookRotation(FPVec3 direction) {
  const FPVec2 flat{direction.z, direction.x};
  const FP length = flat.Length();
  const FPVec2 yaw = length == 0 ? FPVec2{1, 0} : HalfAngle(flat / length);
  const FPQuat turned{0, yaw.y, 0, yaw.x};
  if (direction.y == 0) return turned;
  const FPVec2 slope = FPVec2{length, -direction.y}.Normalized();
  if (slope == FPVec2{}) return turned;
  const FPVec2 pitch = HalfAngle(slope);
  return turned * FPQuat{pitch.y, 0, 0, pitch.x};
}

}  // namespace

using script::overload;

FPVec3 TSTransformQuad::forward() const {
  HOOK_AS("TSTransformQuad.get_forward", &TSTransformQuad::forward, this);
  return rotation * FPVec3{0, 0, 1};
}

FPVec3 TSTransformQuad::right() const {
  HOOK_AS("TSTransformQuad.get_right", &TSTransformQuad::right, this);
  return rotation * FPVec3{1, 0, 0};
}

FPVec3 TSTransformQuad::up() const {
  HOOK_AS("TSTransformQuad.get_up", &TSTransformQuad::up, this);
  return rotation * FPVec3{0, 1, 0};
}

FPVec3 TSTransformQuad::eulerAngles() const {
  HOOK_AS("TSTransformQuad.get_eulerAngles", &TSTransformQuad::eulerAngles, this);
  const FPVec3 ahead = forward();
  return {ToDegrees(Atan2(-ahead.y, OnGround(ahead).Length())), ToDegrees(Atan2(ahead.x, ahead.z)),
          ToDegrees(Atan2(right().y, up().y))};
}

void TSTransformQuad::Forward(FPVec3 direction) {
  HOOK_AS("TSTransformQuad.set_Forward", &TSTransformQuad::Forward, this, direction);
  rotation = LookRotation(direction);
}

void TSTransformQuad::SetPosition(FPVec3 value) {
  HOOK(&TSTransformQuad::SetPosition, this, value);
  position = value;
  if (node) node->SetPosition(position.ToFloat());
}

void TSTransformQuad::SetRotation(FPQuat value) {
  HOOK(&TSTransformQuad::SetRotation, this, value);
  rotation = value;
  if (node) node->SetRotation(TSVectorExtensions::ToSafeQuaternion(rotation));
}

void TSTransformQuad::SetForward(FPVec3 direction) {
  HOOK(&TSTransformQuad::SetForward, this, direction);
  Forward(direction);
  SetRotation(rotation);
}

void TSTransformQuad::SetScale(FPVec3 value) {
  HOOK(&TSTransformQuad::SetScale, this, value);
  scale = value;
  if (node) node->SetLocalScale(scale.ToFloat());
}

void TSTransformQuad::SyncTransform() {
  HOOK(&TSTransformQuad::SyncTransform, this);
  SetPosition(position);
  SetRotation(rotation);
  SetScale(scale);
}

void TSTransformQuad::LookAt(const TSTransformQuad& other) {
  HOOK(overload<void(const TSTransformQuad&)>(&TSTransformQuad::LookAt), this, other);
  LookAt(other.position);
}

void TSTransformQuad::LookAt(FPVec3 target) {
  HOOK(overload<void(FPVec3)>(&TSTransformQuad::LookAt), this, target);
  Forward(target - position);
}

void TSTransformQuad::Translate(FPVec3 translation, Space space) {
  HOOK(overload<void(FPVec3, Space)>(&TSTransformQuad::Translate), this, translation, space);
  position += space == Space::Self ? rotation * translation : translation;
}

void TSTransformQuad::Translate(FPVec3 translation, const TSTransformQuad& relativeTo) {
  HOOK(overload<void(FPVec3, const TSTransformQuad&)>(&TSTransformQuad::Translate), this, translation, relativeTo);
  position += relativeTo.rotation * translation;
}

void TSTransformQuad::Translate(FP x, FP y, FP z, Space space) {
  HOOK(overload<void(FP, FP, FP, Space)>(&TSTransformQuad::Translate), this, x, y, z, space);
  Translate({x, y, z}, space);
}

void TSTransformQuad::Translate(FP x, FP y, FP z, const TSTransformQuad& relativeTo) {
  HOOK(overload<void(FP, FP, FP, const TSTransformQuad&)>(&TSTransformQuad::Translate), this, x, y, z, relativeTo);
  Translate({x, y, z}, relativeTo);
}

void TSTransformQuad::Rotate(FPVec3 eulerAngles, Space space) {
  HOOK(overload<void(FPVec3, Space)>(&TSTransformQuad::Rotate), this, eulerAngles, space);
  Turn(FPQuat::Euler(eulerAngles), space);
}

void TSTransformQuad::Rotate(FP x, FP y, FP z, Space space) {
  HOOK(overload<void(FP, FP, FP, Space)>(&TSTransformQuad::Rotate), this, x, y, z, space);
  Rotate(FPVec3{x, y, z}, space);
}

void TSTransformQuad::Rotate(FPVec3 axis, FP angle, Space space) {
  HOOK(overload<void(FPVec3, FP, Space)>(&TSTransformQuad::Rotate), this, axis, angle, space);
  Turn(FPQuat::AngleAxis(angle, axis), space);
}

void TSTransformQuad::RotateAround(FPVec3 axis, FP angle) {
  HOOK(overload<void(FPVec3, FP)>(&TSTransformQuad::RotateAround), this, axis, angle);
  Rotate(axis, angle);
}

void TSTransformQuad::RotateAround(FPVec3 point, FPVec3 axis, FP angle) {
  HOOK(overload<void(FPVec3, FPVec3, FP)>(&TSTransformQuad::RotateAround), this, point, axis, angle);
  position = point + FPQuat::AngleAxis(angle, axis) * (position - point);
  Rotate(axis, angle);
}

void TSTransformQuad::Turn(FPQuat turn, Space space) {
  const auto [x, y, z, w] = space == Space::Self ? rotation * turn : turn * rotation;
  const FP length = Sqrt(x * x + y * y + z * z + w * w);
  rotation = {x / length, y / length, z / length, w / length};
}

TYPES(TSTransformQuad, Space);

}  // namespace game
