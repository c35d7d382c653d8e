// An object's world matrix is worked out when it is asked for, and kept until the object or one above it moves.
#include "engine/scene/Object.h"

namespace engine {

void Object::SetLocalPosition(Vec3 position) {
  if (std::exchange(position_, position) != position) MarkMoved();
}

void Object::SetLocalRotation(Quat rotation) {
  if (std::exchange(rotation_, rotation) != rotation) MarkMoved();
}

void Object::SetLocalScale(Vec3 scale) {
  if (std::exchange(scale_, scale) != scale) MarkMoved();
}

Quat Object::Rotation() const {
  return Parent() ? parent_->Rotation() * rotation_ : rotation_;
}

Vec3 Object::WorldScale() const {
  return Parent() ? parent_->WorldScale() * scale_ : scale_;
}

void Object::SetPosition(Vec3 position) {
  SetLocalPosition(Parent() ? parent_->ToLocal(position) : position);
}

void Object::SetRotation(Quat rotation) {
  SetLocalRotation(Parent() ? (parent_->Rotation().Inverse() * rotation).Normalized() : rotation);
}

void Object::LookAt(Vec3 target, Vec3 up) {
  const Vec3 direction = (target - Position()).Normalized();
  if (direction != Vec3{}) SetRotation(Quat::LookRotation(direction, up));
}

// Below an object with a stale matrix all matrices are stale, so MarkMoved can stop there.
void Object::MarkMoved() {
  if (std::exchange(matrixStale_, true)) return;
  for (const auto& child : children_) child->MarkMoved();
}

void Object::RefreshMatrix() const {
  matrix_ = Mat4::Trs(position_, rotation_, scale_);
  if (Parent()) matrix_ = parent_->WorldMatrix() * matrix_;
  matrixStale_ = false;
  ++placementVersion_;
}

}  // namespace engine
