// How SceneCamera follows its target, eases the field of view, and adds the extras that scenes want on the main camera.
#include "game/input/camera/SceneCamera.h"

#include "engine/physics/ColliderHitTester.h"
#include "engine/render/Camera.h"
#include "game/framework/ui/UIWindows.h"
#include "game/input/camera/CameraRange.h"

namespace game {
namespace {

constexpr float kFovSnap = 0.1f;
constexpr float kFovSpeed = 4;

}  // namespace

// MainCamera looks for the camera late, because a scene's own object is created before the scene's camera.
Camera* SceneCamera::MainCamera() const {
  HOOK(&SceneCamera::MainCamera, this);
  if (!mainCamera_) mainCamera_ = Camera::Main();
  return mainCamera_.Get();
}

void SceneCamera::OnStarted() {
  if (Camera* camera = MainCamera()) UIWindows::FitCamera(camera);
}

void SceneCamera::OnLate() {
  Camera* camera = MainCamera();
  if (inGestrue || !camera) return;

  float& present = camera->fieldOfView;
  present = std::abs(present - fov) < kFovSnap ? fov : Lerp(present, fov, Clock::Delta() * kFovSpeed);

  // The camera follows by the frame, not by the second: the frame rate is capped for this.
  if (!followTarget) return;
  Object& eye = camera->Owner();
  eye.SetPosition(Lerp(eye.Position(), PlaceOver(WatchedPlace()), cameraSpeed * Clock::StepLength()));
}

Vec3 SceneCamera::PlaceOver(Vec3 target) const {
  const auto* range = MainCamera()->Owner().Get<CameraRange>();
  return (range ? range->Followed(target) : target) + cameraOffset;
}

Vec3 SceneCamera::WatchedPlace() {
  constexpr float kStep = 0.1f;
  const Vec3 target = followTarget->Position();
  if (glance_ && ((glance_->secondsLeft -= Clock::Delta()) < 0 || Distance(target, glance_->targetStood) > kStep))
    glance_.reset();
  return glance_ ? glance_->place : target;
}

void SceneCamera::Attach_CameraEffect() {
  HOOK(&SceneCamera::Attach_CameraEffect, this);
  if (Camera* camera = MainCamera()) effect_ = &camera->Owner().GetOrAdd<CameraEffect>();
}

void SceneCamera::Attach_CameraGesture() {
  HOOK(&SceneCamera::Attach_CameraGesture, this);
  Camera* camera = MainCamera();
  if (!camera) return;
  gesture_ = &camera->Owner().GetOrAdd<CameraGesture>();
  fov = camera->fieldOfView;
}

void SceneCamera::Attach_EventRaycaster() {
  HOOK(&SceneCamera::Attach_EventRaycaster, this);
  if (Camera* camera = MainCamera()) camera->Owner().GetOrAdd<ColliderHitTester>().layers = Layers::Mask({"Event"});
}

void SceneCamera::CameraEffect_GrayScale(float amount) {
  HOOK(&SceneCamera::CameraEffect_GrayScale, this, amount);
  if (effect_) effect_->GrayScale(amount);
}

void SceneCamera::CameraGesture_PanZoom(bool active) {
  HOOK(&SceneCamera::CameraGesture_PanZoom, this, active);
  if (!gesture_) return;
  gesture_->PanZoom(active);
  inGestrue = active;
}

void SceneCamera::SetBlind(bool blind) {
  Camera* camera = MainCamera();
  if (!camera || blind == layersToSee_.has_value()) return;
  if (blind)
    layersToSee_ = std::exchange(camera->cullingMask, 0);
  else
    camera->cullingMask = *std::exchange(layersToSee_, std::nullopt);
}

Vec3 SceneCamera::CameraRotation() const {
  HOOK_AS("SceneCamera.get_cameraRotation", &SceneCamera::CameraRotation, this);
  return MainCamera() ? MainCamera()->Owner().LocalRotation().EulerAngles() : Vec3{};
}

void SceneCamera::SetCameraRotation(Vec3 angles) {
  HOOK_AS("SceneCamera.set_cameraRotation", &SceneCamera::SetCameraRotation, this, angles);
  if (angles == Vec3{}) return;
  if (Camera* camera = MainCamera()) camera->Owner().SetLocalRotation(Quat::Euler(angles));
  joyStickEuler_ = Quat::Euler({0, angles.y, 0});
}

void SceneCamera::SetFollowTarget(Object* target, bool directly) {
  HOOK(script::overload<void(Object*, bool)>(&SceneCamera::SetFollowTarget), this, target, directly);
  followTarget = target;
  glance_.reset();
  if (directly && target && MainCamera()) MainCamera()->Owner().SetPosition(PlaceOver(target->Position()));
  if (inGestrue) CameraGesture_PanZoom(false);
}

void SceneCamera::SetFollowTarget(Object* target, Vec3 offset, bool directly) {
  HOOK(script::overload<void(Object*, Vec3, bool)>(&SceneCamera::SetFollowTarget), this, target, offset, directly);
  cameraOffset = offset;
  SetFollowTarget(target, directly);
}

void SceneCamera::GlanceAt(Vec3 place) {
  HOOK(&SceneCamera::GlanceAt, this, place);
  constexpr float kSeconds = 2.5f;
  if (followTarget) glance_ = {.place = place, .targetStood = followTarget->Position(), .secondsLeft = kSeconds};
}

Vec3 SceneCamera::JoyStickToWorld(Vec2 offset) const {
  HOOK(script::overload<Vec3(Vec2) const>(&SceneCamera::JoyStickToWorld), this, offset);
  return JoyStickToWorld(Vec3{offset.x, 0, offset.y});
}

Vec3 SceneCamera::JoyStickToWorld(Vec3 offset) const {
  HOOK(script::overload<Vec3(Vec3) const>(&SceneCamera::JoyStickToWorld), this, offset);
  return (joyStickEuler_ * offset).Normalized().Flat();
}

void SceneCamera::EntryScene() {
  HOOK(&SceneCamera::EntryScene, this);
}

void SceneCamera::ExitScene() {
  HOOK(&SceneCamera::ExitScene, this);
}

TYPES(SceneCamera);

}  // namespace game
