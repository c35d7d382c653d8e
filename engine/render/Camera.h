// A Camera is the eye on the scene. Screen points are pixels from the lower left corner.
#pragma once

#include "engine/scene/Layers.h"
#include "engine/scene/Object.h"

namespace engine {

class Camera : public Component {
 public:
  float fieldOfView = 35;  // degrees, from top to bottom
  float nearPlane = 0.5f;
  float farPlane = 300;
  Rect viewport{0, 0, 1, 1};  // as shares of the screen
  uint32_t cullingMask = Layers::kAll;
  float greyScale = 0;  // 1 leaves no colour
  FIELDS(Camera, fieldOfView, nearPlane, farPlane, viewport, cullingMask, greyScale)

  // Main returns the camera that is drawn: of the running cameras tagged "MainCamera", the last to be enabled. There
  // may be none.
  static Camera* Main();

  Rect PixelRect() const;
  Rect PixelRect(Vec2 screen) const;

  // z is the distance in front of the camera; at 0 or less x and y mean nothing.
  Vec3 WorldToScreen(Vec3 point) const;
  Vec3 ScreenToWorld(Vec3 point) const;
  Ray ScreenToRay(Vec2 point) const;

  // Eye returns the placement without any scale, and WorldToClip the projection for a picture of the given width over
  // height.
  Mat4 Eye() const;
  Mat4 WorldToClip(float aspect) const;

  void OnEnabled() override;
  void OnDisabled() override;

 private:
  float PixelsPerSlope() const;
};

}  // namespace engine
