#include "game/input/camera/Pointing.h"

#include "engine/input/Input.h"
#include "engine/render/Camera.h"

namespace game {
namespace {

constexpr float kBodyHeight = 1.7f, kHalfBodyWidth = 0.45f;

bool Covers(Vec3 feet, Vec2 point) {
  const Vec2 low = OnScreen(feet), high = OnScreen(feet + Vec3::Up() * kBodyHeight);
  const float halfWidth = (high.y - low.y) / kBodyHeight * kHalfBodyWidth;
  return point.y > low.y && point.y < high.y && std::abs(point.x - low.x) < halfWidth;
}

}  // namespace

Vec2 OnScreen(Vec3 point) {
  const Vec3 seen = Camera::Main() ? Camera::Main()->WorldToScreen(point) : Vec3{};
  return {seen.x, seen.y};
}

Vec2 WayToPointer(Vec3 from, const std::vector<Vec3>& bodies) {
  const Vec2 pointer = Input::PointerPosition();
  const auto meant = std::ranges::find_if(bodies, [&](Vec3 feet) { return Covers(feet, pointer); });
  return (meant == bodies.end() ? pointer : OnScreen(*meant)) - OnScreen(from);
}

}  // namespace game
