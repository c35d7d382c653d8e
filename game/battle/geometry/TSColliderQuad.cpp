#include "game/battle/geometry/TSColliderQuad.h"

#include "game/data/tables/rows/Battle.h"

namespace game {

TSColliderQuad::TSColliderQuad(TSTransformQuad& transform)
    : tsTransform(&transform), lossyScale{Abs(transform.scale.x), Abs(transform.scale.y), Abs(transform.scale.z)} {}

std::unique_ptr<TSColliderQuad> TSColliderQuad::FromModel(TSTransformQuad& transform, const ModelFix& model,
                                                          FP precision) {
  constexpr int kBox = 1, kCircle = 2;
  std::unique_ptr<TSColliderQuad> collider;
  if (std::abs(model.type) == kBox) {
    const FPVec3 size{model.colliderSizeX, model.colliderSizeY, model.colliderSizeZ};
    collider = std::make_unique<TSColliderQuadBox>(transform, size / precision);
  } else if (std::abs(model.type) == kCircle) {
    collider = std::make_unique<TSColliderQuadSphere>(transform, model.colliderRadius / precision);
  } else {
    return nullptr;
  }
  collider->center = FPVec3{model.colliderCenterX, model.colliderCenterY, model.colliderCenterZ} / precision;
  collider->isTrigger = model.type < 0;
  return collider;
}

FPVec3 TSColliderQuad::ScaledCenter() const {
  HOOK_AS("TSColliderQuad.get_ScaledCenter", &TSColliderQuad::ScaledCenter, this);
  return Scaled(center);
}

void TSColliderQuad::ColliderShape() {
  HOOK(&TSColliderQuad::ColliderShape, this);
  Shape().position = tsTransform->position + ScaledCenter();
  Shape().rotation = tsTransform->rotation;
}

TSColliderQuadBox::TSColliderQuadBox(TSTransformQuad& transform, FPVec3 size)
    : TSColliderQuad(transform), size(size), shape(Scaled(size)) {}

FPVec3 TSColliderQuadBox::ScaledSize() const {
  HOOK_AS("TSColliderQuadBox.get_ScaledSize", &TSColliderQuadBox::ScaledSize, this);
  return Scaled(size);
}

void TSColliderQuadBox::ColliderShape() {
  HOOK_OVER(&TSColliderQuadBox::ColliderShape, TSColliderQuad::ColliderShape, this);
  TSColliderQuad::ColliderShape();
  shape.SetSize(ScaledSize());
  MoveShape({});
}

void TSColliderQuadBox::MoveShape(FPVec3 move) {
  shape.position += move;
  shape.OrientBoundingBox.ResetBox(shape.position, tsTransform->right(), tsTransform->forward(), shape.halfSize);
}

TSColliderQuadSphere::TSColliderQuadSphere(TSTransformQuad& transform, FP radius)
    : TSColliderQuad(transform), radius(radius), shape(radius) {}

void TSColliderQuadSphere::ColliderShape() {
  HOOK_OVER(&TSColliderQuadSphere::ColliderShape, TSColliderQuad::ColliderShape, this);
  TSColliderQuad::ColliderShape();
  shape.Radius = radius;
}

std::shared_ptr<QuadShape> TSColliderQuadBox::CreateShape() const {
  HOOK(&TSColliderQuadBox::CreateShape, this);
  return std::make_shared<QuadShapeBox>(ScaledSize());
}

std::shared_ptr<QuadShape> TSColliderQuadSphere::CreateShape() const {
  HOOK(&TSColliderQuadSphere::CreateShape, this);
  return std::make_shared<QuadShapeSphere>(radius);
}

struct ShapeProperty {
  static QuadShape& get_Shape(TSColliderQuad& collider) { return collider.Shape(); }

  static void set_Shape(TSColliderQuad& collider, const QuadShape& shape) {
    auto* box = dynamic_cast<TSColliderQuadBox*>(&collider);
    auto* sphere = dynamic_cast<TSColliderQuadSphere*>(&collider);
    if (const auto* given = dynamic_cast<const QuadShapeBox*>(&shape); given && box)
      box->shape = *given;
    else if (const auto* round = dynamic_cast<const QuadShapeSphere*>(&shape); round && sphere)
      sphere->shape = *round;
    else
      throw std::invalid_argument("a collider keeps its kind of shape");
  }
};
const bool kShapeExposed[] = {
    script::Expose<&ShapeProperty::get_Shape, &ShapeProperty::set_Shape>("TSColliderQuad"),
    script::Expose<&TSColliderQuad::CreateShape>()};
TYPES(TSColliderQuad, TSColliderQuadBox, TSColliderQuadSphere);

}  // namespace game
