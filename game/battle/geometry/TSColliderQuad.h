// TSColliderQuad is the body or the trigger of something in a battle: a circle or a box on the ground. Its shape is a
// copy of the pose, and follows the transform only when ColliderShape is called.
#pragma once

#include "game/battle/geometry/QuadShape.h"
#include "game/battle/geometry/TSTransformQuad.h"

namespace game {

struct ModelFix;

class TSColliderQuad : public Entry {
 public:
  bool isTrigger = false;
  FPVec3 center;  // from the transform's position, before scaling
  Ref<TSTransformQuad> tsTransform;
  FPVec3 lossyScale;
  FIELDS(TSColliderQuad, isTrigger, center, tsTransform, lossyScale)

  // FromModel makes the collider that a row of the model table describes, with lengths in 1 / `precision`. It returns
  // null for a shape that battles do not have.
  static std::unique_ptr<TSColliderQuad> FromModel(TSTransformQuad& transform, const ModelFix& model, FP precision);

  // OwnerAs returns the entity or thing that the collider belongs to, if that is a T, or else null.
  template <class T>
  T* OwnerAs() const {
    return tsTransform ? dynamic_cast<T*>(tsTransform->owner.Get()) : nullptr;
  }

  FPVec3 ScaledCenter() const;
  virtual QuadShape& Shape() = 0;
  virtual void ColliderShape();

 protected:
  explicit TSColliderQuad(TSTransformQuad& transform);
  FPVec3 Scaled(FPVec3 v) const { return {v.x * lossyScale.x, v.y * lossyScale.y, v.z * lossyScale.z}; }
};

class TSColliderQuadBox final : public TSColliderQuad {
 public:
  FPVec3 size;
  QuadShapeBox shape;
  FIELDS(TSColliderQuadBox, size, shape)

  explicit TSColliderQuadBox(TSTransformQuad& transform, FPVec3 size = {1, 1, 1});

  FPVec3 ScaledSize() const;
  QuadShapeBox& Shape() override { return shape; }
  void ColliderShape() override;
  void MoveShape(FPVec3 move);  // lasts until the next ColliderShape
};

class TSColliderQuadSphere final : public TSColliderQuad {
 public:
  FP radius;  // the transform's scale does not change it
  QuadShapeSphere shape;
  FIELDS(TSColliderQuadSphere, radius, shape)

  explicit TSColliderQuadSphere(TSTransformQuad& transform, FP radius = {});

  QuadShapeSphere& Shape() override { return shape; }
  void ColliderShape() override;
};

// IQuadTrigger hears of the bodies that come into the cells under its trigger, and leave them.
class IQuadTrigger {
 public:
  FIELDS(IQuadTrigger)

  virtual ~IQuadTrigger() = default;
  virtual void OnQuadTriggerEnter(TSColliderQuad& other) = 0;
  virtual void OnQuadTriggerExit(TSColliderQuad& other) = 0;
};

}  // namespace game
