#include "game/input/camera/CameraRange.h"

namespace game {

Vec3 CameraRange::Followed(Vec3 target) const {
  if (!IsEnabled()) return target;
  const Vec2 min = follow.Min(), max = follow.Max();
  return {std::min(std::max(target.x, min.x), max.x), target.y, std::min(std::max(target.z, min.y), max.y)};
}

Bounds CameraRange::PanningPlaces() const {
  constexpr float kFlattestLook = 0.1f;
  const Vec3 ahead = Owner().Forward();
  const float height = Owner().Position().y;
  const Vec3 back = -ahead.Flat() * (height / std::max(-ahead.y, kFlattestLook));
  return {back + Vec3{pan.Min().x, height, pan.Min().y}, back + Vec3{pan.Max().x, height, pan.Max().y}};
}

TYPES(CameraRange);

}  // namespace game
