#include "engine/render/SpriteRenderer.h"

#include "engine/scene/TypeTable.h"

namespace engine {

std::pair<Vec3, Vec3> SurfaceAxes(Facing facing, const Mat4& placement, const Mat4& eye) {
  if (facing != Facing::Camera) return {placement.Column(0), placement.Column(facing == Facing::Up ? 2 : 1)};
  return {eye.Column(0) * placement.Column(0).Length(), eye.Column(1) * placement.Column(1).Length()};
}

void SpriteRenderer::Submit(SceneList& list) {
  const Mat4& placement = Owner().WorldMatrix();
  const auto [right, up] = SurfaceAxes(facing, placement, list.Eye());
  list.AddRectangle(placement.TransformPoint(offset), right * (size.x / 2), up * (size.y / 2), colour, Paint(), order);
}

TYPES(SpriteRenderer, Facing);

}  // namespace engine
