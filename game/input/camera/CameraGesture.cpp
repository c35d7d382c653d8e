// Puts the recognisers and what they steer on the camera, switched off.
#include "game/input/camera/CameraGesture.h"

#include "engine/render/Camera.h"
#include "game/Common.h"
#include "game/input/KeyInput.h"
#include "game/input/camera/CameraRange.h"
#include "game/input/camera/ViewHeading.h"

namespace game {

void PinchZoom::OnCreated() {
  if (const auto* camera = Owner().Get<Camera>()) widest_ = camera->fieldOfView;
}

void PinchZoom::OnPinch(float spread) {
  constexpr float kLeastFieldOfView = 5;
  auto* camera = Owner().Get<Camera>();
  if (!camera || !IsRunning()) return;
  const float narrowest = std::max(widest_ - maxZoomAmount, kLeastFieldOfView);
  camera->fieldOfView = std::min(std::max(camera->fieldOfView - spread * degreesPerPixel, narrowest), widest_);
}

void CameraGesture::OnStarted() {
  boundaries_ = &Object::Create("CameraMotionBoundaries");
  boundaries_->SetPosition({50, 0, 50});
  auto& area = boundaries_->Add<BoxCollider>();
  area.isTrigger = true;
  area.center = {0, 5, -15};
  area.size = {30, 10, 50};

  dr = &Owner().Add<DragRecognizer>();
  dr->exclusive = true;
  pan = &Owner().Add<TBPanAxis>();
  pan->sensitivity = 0.02f;
  pan->smoothSpeed = 3;
  pan->moveArea = &area;
  pr = &Owner().Add<PinchRecognizer>();
  zoom = &Owner().Add<PinchZoom>();
  PanZoom(active_);
}

void CameraGesture::OnFrame() {
  constexpr float kMetresPerSecond = 15;
  if (active_ && pan)
    pan->idealPos += ViewHeading() * KeyInput::GetWayOfKeys().Normalized() * (kMetresPerSecond * Clock::Delta());
}

void CameraGesture::OnDestroyed() {
  Destroy(boundaries_.Get());
}

void CameraGesture::PanZoom(bool active) {
  HOOK(&CameraGesture::PanZoom, this, active);
  active_ = active;
  if (active) FitBoundaries();
  for (Component* part : std::initializer_list<Component*>{pan.Get(), dr.Get(), zoom.Get(), pr.Get()}) {
    if (part) part->SetEnabled(active);
  }
}

void CameraGesture::FitBoundaries() {
  const auto* range = Owner().Get<CameraRange>();
  if (!range || !pan || !pan->moveArea) return;
  const Bounds places = range->PanningPlaces();
  pan->moveArea->center = boundaries_->ToLocal(places.Center());
  pan->moveArea->size = places.Size();
}

TYPES(CameraGesture, PinchZoom);

}  // namespace game
