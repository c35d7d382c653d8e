#include "game/battle/geometry/TSColliderQuad.h"

#include "engine/script/ExposeAs.h"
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

// The shape as scripts know it. A collider keeps its kind of shape.
struct ShapeAccess {
  static std::shared_ptr<QuadShape> CreateShape(const TSColliderQuad& collider) {
    if (const auto* box = dynamic_cast<const TSColliderQuadBox*>(&collider))
      return std::make_shared<QuadShapeBox>(box->ScaledSize());
    return std::make_shared<QuadShapeSphere>(dynamic_cast<const TSColliderQuadSphere&>(collider).radius);
  }

  static QuadShape& get_Shape(TSColliderQuad& collider) { return collider.Shape(); }

  static void set_Shape(TSColliderQuad& collider, const QuadShape& shape) {
    if (auto* box = dynamic_cast<TSColliderQuadBox*>(&collider))
      box->shape = dynamic_cast<const QuadShapeBox&>(shape);
    else
      dynamic_cast<TSColliderQuadSphere&>(collider).shape = dynamic_cast<const QuadShapeSphere&>(shape);
  }
};
const bool kShapeExposed[] = {
    script::Expose<&ShapeAccess::CreateShape, &ShapeAccess::get_Shape, &ShapeAccess::set_Shape>("TSColliderQuad"),
    script::ExposeAs<&OBB::Touch>("OBB", "get_touch")};
TYPES(TSColliderQuad, TSColliderQuadBox, TSColliderQuadSphere);

}  // namespace game
