#include "game/input/camera/CameraRange.h"

namespace game {

namespace {

// PastTheExit returns `look`, moved ahead the more the nearer the target is to an exit in the south.
Vec3 PastTheExit(Vec3 look, Vec3 target, Vec3 exit) {
  constexpr float kFar = 9, kNear = 5.5f;  // metres from the target to the exit
  constexpr float kClear = 3.2f;           // an exit that lies farther below the middle is covered
  const float share = std::clamp((kFar - (target - exit).Flat().Length()) / (kFar - kNear), 0.0f, 1.0f);
  look.z = Lerp(look.z, std::min(look.z, exit.z + kClear), share);
  return look;
}

}  // namespace

Vec3 CameraRange::Followed(Vec3 target) const {
  if (!IsEnabled()) return target;
  const auto within = [](float value, float min, float max) { return std::min(std::max(value, min), max); };
  const Vec2 min = follow.Min(), max = follow.Max(), least = stray.Min(), most = stray.Max();
  Vec3 look{within(within(target.x, min.x, max.x), target.x - most.x, target.x - least.x), target.y,
            within(within(target.z, min.y, max.y), target.z - most.y, target.z - least.y)};
  for (const Vec3 exit : exits) look = PastTheExit(look, target, exit);
  return look;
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
