#include "game/battle/geometry/QuadShape.h"

#include "game/battle/geometry/TSVectorExtensions.h"

namespace game {

using script::overload;

void OBB::ResetBox(FPVec3 center, FPVec3 right, FPVec3 forward, FPVec3 halfSize) {
  HOOK(overload<void(FPVec3, FPVec3, FPVec3, FPVec3)>(&OBB::ResetBox), this, center, right, forward, halfSize);
  ResetBox(OnGround(center), OnGround(right), OnGround(forward), OnGround(halfSize));
}

void OBB::ResetBox(FPVec2 center, FPVec2 right, FPVec2 forward, FPVec2 halfSize) {
  HOOK(overload<void(FPVec2, FPVec2, FPVec2, FPVec2)>(&OBB::ResetBox), this, center, right, forward, halfSize);
  this->center = center;
  this->right = right;
  this->forward = forward;
  this->halfSize = halfSize;
  const FPVec2 across = right * halfSize.x, along = forward * halfSize.y;
  SetVertex({center + across + along, center + across - along, center - across - along, center - across + along});
}

void OBB::SetVertex(const std::vector<FPVec2>& corners) {
  HOOK(&OBB::SetVertex, this, corners);
  vertex = corners;
  axies.resize(vertex.size());
  for (size_t i = 0; i < vertex.size(); ++i) {
    const FPVec2 edge = (vertex[i] - vertex[(i + 1) % vertex.size()]).Normalized();
    axies[i] = {-edge.y, edge.x};
  }
}

OBB::Projection OBB::GetProjection(FPVec2 axis) const {
  HOOK(&OBB::GetProjection, this, axis);
  Projection span{FP::Max(), FP::Min()};
  for (const FPVec2 corner : vertex) {
    const FP along = Dot(corner, axis);
    span = {std::min(span.min, along), std::max(span.max, along)};
  }
  return span;
}

bool OBB::CollideWithOBB(const OBB& other) const {
  HOOK(&OBB::CollideWithOBB, this, other);
  const auto overlaps = [&](FPVec2 axis) { return GetProjection(axis).Overlap(other.GetProjection(axis)); };
  return std::ranges::all_of(axies, overlaps) && std::ranges::all_of(other.axies, overlaps);
}

bool OBB::CollideWithCircle(FPVec3 circle, FP radius) const {
  HOOK(overload<bool(FPVec3, FP) const>(&OBB::CollideWithCircle), this, circle, radius);
  return CollideWithCircle(OnGround(circle), radius);
}

bool OBB::CollideWithCircle(FPVec2 circle, FP radius) const {
  HOOK(overload<bool(FPVec2, FP) const>(&OBB::CollideWithCircle), this, circle, radius);
  const auto within = [](FP value, FP half) { return std::max(std::min(value, half), -half); };
  const FPVec2 local = Local(circle);
  const FPVec2 nearest{within(local.x, halfSize.x), within(local.y, halfSize.y)};
  return (nearest - local).SqrLength() <= radius * radius;
}

FP OBB::Distance(FPVec2 point) const {
  HOOK(&OBB::Distance, this, point);
  const FPVec2 local = Local(point);
  const FP across = Abs(local.x) - halfSize.x, along = Abs(local.y) - halfSize.y;
  return FPVec2{std::max(across, FP()), std::max(along, FP())}.Length() + std::min(std::max(across, along), FP());
}

FPVec2 OBB::ResetTouch(FPVec2 circle) {
  HOOK(&OBB::ResetTouch, this, circle);
  const auto side = [](FP value, FP half) { return (value > half) - (value < -half); };
  const FPVec2 local = Local(circle);
  const int across = side(local.x, halfSize.x), along = side(local.y, halfSize.y);
  Touch = across != 0 && along != 0;
  return right * across + forward * along;
}

bool OBB::CollideWithCircle(FPVec3 circle, FP radius, FPVec3& normal) {
  HOOK(overload<bool(FPVec3, FP, FPVec3&)>(&OBB::CollideWithCircle), this, circle, radius, normal);
  normal = InSpace(ResetTouch(OnGround(circle)));
  return CollideWithCircle(circle, radius);
}

bool OBB::CollideWithCircle(FPVec2 circle, FP radius, FPVec2& normal) {
  HOOK(overload<bool(FPVec2, FP, FPVec2&)>(&OBB::CollideWithCircle), this, circle, radius, normal);
  normal = ResetTouch(circle);
  return CollideWithCircle(circle, radius);
}

void QuadShape::UpdateShape() {
  HOOK(&QuadShape::UpdateShape, this);
}

void QuadShapeBox::SetSize(FPVec3 value) {
  HOOK_AS("QuadShapeBox.set_Size", &QuadShapeBox::SetSize, this, value);
  size = value;
  UpdateShape();
}

void QuadShapeBox::UpdateShape() {
  HOOK_OVER(&QuadShapeBox::UpdateShape, QuadShape::UpdateShape, this);
  halfSize = size * (FP(1) / 2);
  QuadShape::UpdateShape();
}

std::shared_ptr<QuadShape> QuadShapeBox::Clone() const {
  HOOK(&QuadShapeBox::Clone, this);
  return std::make_shared<QuadShapeBox>(*this);
}

std::shared_ptr<QuadShape> QuadShapeSphere::Clone() const {
  HOOK(&QuadShapeSphere::Clone, this);
  return std::make_shared<QuadShapeSphere>(*this);
}

const bool kQuadShapesExposed =
    script::ExposeNew<QuadShapeBox, FPVec3>() && script::ExposeNew<QuadShapeBox, FP, FP, FP>() &&
    script::ExposeNew<QuadShapeSphere, FP>() && script::ExposeNew<QuadShapeSphere, FPVec3, FP>();
TYPES(OBB, QuadShape, QuadShapeBox, QuadShapeSphere);

}  // namespace game
