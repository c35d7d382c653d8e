// TSTransformQuad says where a player, monster or thing of a battle is. These values are the truth; the scene object,
// if there is one, only shows them.
#pragma once

#include "engine/fixed/FPVector.h"
#include "game/Common.h"

namespace game {

enum class Space { World, Self };
ENUM(Space, World, Self)

class TSTransformQuad : public Entry {
 public:
  FPVec3 position;
  FPQuat rotation;  // to put a facing back exactly, keep this and not forward()
  FPVec3 scale{1, 1, 1};
  Ref<Entry> owner;  // the entity or thing that stands here
  Ref<Object> node;
  FIELDS(TSTransformQuad, position, rotation, scale, node)

  FPVec3 scaledCenter() const { return {}; }
  FPVec3 forward() const;
  FPVec3 right() const;
  FPVec3 up() const;
  FPVec3 eulerAngles() const;
  void Forward(FPVec3 direction);  // turns to that direction; the zero vector means +z

  // SetPosition to SyncTransform move the scene object too.
  void SetPosition(FPVec3 value);
  void SetRotation(FPQuat value);
  void SetForward(FPVec3 direction);
  void SetScale(FPVec3 value);
  void SyncTransform();

  // The angles of these functions are degrees.
  void LookAt(const TSTransformQuad& other);
  void LookAt(FPVec3 target);
  void Translate(FPVec3 translation, Space space = Space::Self);
  void Translate(FPVec3 translation, const TSTransformQuad& relativeTo);
  void Translate(FP x, FP y, FP z, Space space = Space::Self);
  void Translate(FP x, FP y, FP z, const TSTransformQuad& relativeTo);
  void Rotate(FPVec3 eulerAngles, Space space = Space::Self);
  void Rotate(FP x, FP y, FP z, Space space = Space::Self);
  void Rotate(FPVec3 axis, FP angle, Space space = Space::Self);
  void RotateAround(FPVec3 axis, FP angle);
  void RotateAround(FPVec3 point, FPVec3 axis, FP angle);

 private:
  void Turn(FPQuat turn, Space space);
};

}  // namespace game
