#include "engine/render/LineRenderer.h"

#include "engine/scene/TypeTable.h"

namespace engine {

void LineRenderer::Submit(SceneList& list) {
  const auto point = [this](size_t i) { return inWorld ? points[i] : Owner().ToWorld(points[i]); };
  float length = 0;
  for (size_t i = 1; i < points.size(); ++i) length += Distance(point(i - 1), point(i));
  if (length <= 0) return;

  const SceneList::Paint paint = Paint();
  const PackedColour packed = Pack(paint.material ? colour * paint.material->colour : colour);
  const float perMetre = 1 / (tileLength > 0 ? tileLength : length);
  SceneList::Corner lastLeft, lastRight;
  float u = 0;
  for (size_t i = 0; i < points.size(); ++i) {
    // The two stretches that meet in a point share its corners, so bends have no gaps.
    const Vec3 here = point(i), before = point(i > 0 ? i - 1 : i), after = point(std::min(i + 1, points.size() - 1));
    const Vec3 along = (here - before).Normalized() + (after - here).Normalized();
    const Vec3 across = Cross(along, here - list.Eye().Column(3)).Normalized() * (width / 2);
    u += Distance(before, here) * perMetre;
    const SceneList::Corner left{here - across, {u, 0}, packed}, right{here + across, {u, 1}, packed};
    if (i > 0) list.AddQuad({lastLeft, left, right, lastRight}, paint, order);
    lastLeft = left;
    lastRight = right;
  }
}

TYPES(LineRenderer);

}  // namespace engine
