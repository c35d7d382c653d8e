#include "game/input/camera/CameraRange.h"

namespace game {

Vec3 CameraRange::Followed(Vec3 target) const {
  if (!IsEnabled()) return target;
  const auto within = [](float value, float min, float max) { return std::min(std::max(value, min), max); };
  const Vec2 min = follow.Min(), max = follow.Max(), least = stray.Min(), most = stray.Max();
  return {within(within(target.x, min.x, max.x), target.x - most.x, target.x - least.x), target.y,
          within(within(target.z, min.y, max.y), target.z - most.y, target.z - least.y)};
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
