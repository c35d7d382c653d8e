// The flat shapes of the battle's collisions, with exact tests of a box against a box and against a circle. Shapes that
// just touch collide.
#pragma once

#include "engine/fixed/FPVector.h"
#include "game/Common.h"

namespace game {

// OBB is a box on the ground, turned by any angle.
class OBB : public Hookable {
 public:
  struct Projection {
    FP min{};
    FP max{};
    FIELDS(Projection, min, max)

    bool Overlap(Projection other) const { return min <= other.max && max >= other.min; }
  };

  std::vector<FPVec2> vertex;
  std::vector<FPVec2> axies;  // the normal of the edge that leaves each corner
  FPVec2 center, right, forward, halfSize;
  int Touch = 0;  // 1 if the centre of the last circle that asked for a normal lay beyond a corner
  FIELDS(OBB, vertex, axies, center, right, forward, halfSize, Touch)

  void ResetBox(FPVec3 center, FPVec3 right, FPVec3 forward, FPVec3 halfSize);
  void ResetBox(FPVec2 center, FPVec2 right, FPVec2 forward, FPVec2 halfSize);
  void SetVertex(const std::vector<FPVec2>& corners);

  Projection GetProjection(FPVec2 axis) const;
  bool CollideWithOBB(const OBB& other) const;
  bool CollideWithCircle(FPVec3 circle, FP radius) const;
  bool CollideWithCircle(FPVec2 circle, FP radius) const;
  FP Distance(FPVec2 point) const;  // from the nearest side; below 0 inside the box

  // ResetTouch returns the normal that leads out through the sides which the circle's centre lies beyond: zero inside,
  // a diagonal beyond a corner.
  FPVec2 ResetTouch(FPVec2 circle);
  bool CollideWithCircle(FPVec3 circle, FP radius, FPVec3& normal);
  bool CollideWithCircle(FPVec2 circle, FP radius, FPVec2& normal);

 private:
  FPVec2 Local(FPVec2 point) const { return {Dot(point - center, right), Dot(point - center, forward)}; }
};

class QuadShape : public Hookable {
 public:
  FPVec3 position;
  FPQuat rotation;
  FIELDS(QuadShape, position, rotation)

  virtual ~QuadShape() = default;
  virtual void UpdateShape();
  virtual std::shared_ptr<QuadShape> Clone() const = 0;
  virtual FP Reach() const = 0;  // no part of the shape is farther from its position
};

class QuadShapeBox final : public QuadShape {
 public:
  FPVec3 size;
  FPVec3 halfSize;
  OBB OrientBoundingBox;
  FIELDS(QuadShapeBox, size, halfSize, OrientBoundingBox)

  explicit QuadShapeBox(FPVec3 size = {}) { SetSize(size); }
  QuadShapeBox(FP length, FP height, FP width) : QuadShapeBox(FPVec3{length, height, width}) {}

  void SetSize(FPVec3 value);
  void UpdateShape() override;
  std::shared_ptr<QuadShape> Clone() const override;
  FP Reach() const override { return FPVec2{halfSize.x, halfSize.z}.Length(); }
};

class QuadShapeSphere final : public QuadShape {
 public:
  FP Radius;
  FIELDS(QuadShapeSphere, Radius)

  explicit QuadShapeSphere(FP radius = {}) : Radius(radius) {}
  QuadShapeSphere(FPVec3 at, FP radius) : Radius(radius) { position = at; }

  std::shared_ptr<QuadShape> Clone() const override;
  FP Reach() const override { return Radius; }
};

}  // namespace game
