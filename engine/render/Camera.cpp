#include "engine/render/Camera.h"

#include "engine/core/Device.h"
#include "engine/render/RunningSet.h"
#include "engine/scene/TypeTable.h"

namespace engine {

Camera* Camera::Main() {
  const std::vector<Camera*>& cameras = RunningSet<Camera>::Members();
  const auto main = std::find_if(cameras.rbegin(), cameras.rend(),
                                 [](const Camera* camera) { return camera->Owner().tag == "MainCamera"; });
  return main == cameras.rend() ? nullptr : *main;
}

Rect Camera::PixelRect() const {
  return PixelRect({float(Device::ScreenWidth()), float(Device::ScreenHeight())});
}

Rect Camera::PixelRect(Vec2 screen) const {
  return {viewport.x * screen.x, viewport.y * screen.y, viewport.width * screen.x, viewport.height * screen.y};
}

Vec3 Camera::WorldToScreen(Vec3 point) const {
  const Vec3 seen = Owner().Rotation().Inverse() * (point - Owner().Position());
  if (seen.z == 0) return {};
  const Vec2 pixel = PixelRect().Center() + Vec2{seen.x, seen.y} * (PixelsPerSlope() / seen.z);
  return {pixel.x, pixel.y, seen.z};
}

Vec3 Camera::ScreenToWorld(Vec3 point) const {
  const Vec2 slope = (Vec2{point.x, point.y} - PixelRect().Center()) / PixelsPerSlope();
  return Eye().TransformPoint(Vec3{slope.x, slope.y, 1} * point.z);
}

Ray Camera::ScreenToRay(Vec2 point) const {
  const Vec3 origin = Owner().Position();
  return {origin, (ScreenToWorld({point.x, point.y, farPlane}) - origin).Normalized()};
}

Mat4 Camera::Eye() const {
  return Mat4::Trs(Owner().Position(), Owner().Rotation(), Vec3::One());
}

Mat4 Camera::WorldToClip(float aspect) const {
  const float zoom = 1 / std::tan(fieldOfView * kDegToRad / 2);
  const float range = farPlane - nearPlane;
  const Mat4 projection{{zoom / aspect, 0, 0, 0,                   //
                         0, zoom, 0, 0,                            //
                         0, 0, (farPlane + nearPlane) / range, 1,  //
                         0, 0, -2 * farPlane * nearPlane / range, 0}};
  return projection * Eye().Inverse();
}

void Camera::OnEnabled() {
  RunningSet<Camera>::Join(this);
}

void Camera::OnDisabled() {
  RunningSet<Camera>::Leave(this);
}

float Camera::PixelsPerSlope() const {
  return PixelRect().height / 2 / std::tan(fieldOfView * kDegToRad / 2);
}

TYPES(Camera);

}  // namespace engine
