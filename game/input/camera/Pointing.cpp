#include "game/input/camera/Pointing.h"

#include "engine/input/Input.h"
#include "engine/render/Camera.h"
#include "game/core/GlobalConfig.h"
#include "game/framework/ui/kit/Focus.h"
#include "game/input/KeyInput.h"
#include "game/input/camera/ViewHeading.h"

namespace game {
namespace {

constexpr float kBodyHeight = 1.7f, kHalfBodyWidth = 0.45f;

Vec2 OnScreen(Vec3 point) {
  const Vec3 seen = Camera::Main()->WorldToScreen(point);
  return {seen.x, seen.y};
}

bool Covers(Vec3 feet, Vec2 point) {
  const Vec2 low = OnScreen(feet), high = OnScreen(feet + Vec3::Up() * kBodyHeight);
  const float halfWidth = (high.y - low.y) / kBodyHeight * kHalfBodyWidth;
  return point.y > low.y && point.y < high.y && std::abs(point.x - low.x) < halfWidth;
}

bool IsMouseTouched() {
  const auto clicks = [](Key button) { return Input::IsHeld(button) || Input::WentDown(button); };
  return Input::PointerDelta() != Vec2{} || clicks(Key::Mouse0) || clicks(Key::Mouse1);
}

struct LastToStrike {
  bool wasKey = false;
};

}  // namespace

void NoteAimingDevice() {
  bool& wasKey = PerWorld<LastToStrike>().wasKey;
  wasKey = !IsMouseTouched() && (wasKey || KeyInput::GetButton(KeyBtn::Flip) || KeyInput::GetButton(KeyBtn::Thump));
}

bool DoesMouseAim() {
  return !GlobalConfig::IsOnPhone() && !PerWorld<LastToStrike>().wasKey && !kit::IsWithoutMouse();
}

Vec3 GroundUnder(Vec2 onScreen, float height) {
  const Ray sight = Camera::Main()->ScreenToRay(onScreen);
  const float away = (height - sight.origin.y) / sight.direction.y;
  return sight.At(away > 0 ? away : Camera::Main()->farPlane);  // above the horizon the pointer only gives a direction
}

Vec2 WayAsSeen(Vec3 from, Vec3 to) {
  const Vec3 way = ViewHeading().Inverse() * (to - from);
  return {way.x, way.z};
}

Vec2 WayToPointer(Vec3 from, const std::vector<Vec3>& bodies) {
  if (!Camera::Main()) return {};
  const Vec2 pointer = Input::PointerPosition();
  const auto meant = std::ranges::find_if(bodies, [&](Vec3 feet) { return Covers(feet, pointer); });
  return WayAsSeen(from, meant == bodies.end() ? GroundUnder(pointer, from.y) : *meant);
}

}  // namespace game
