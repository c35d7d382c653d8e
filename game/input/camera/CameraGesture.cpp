// CameraGesture adds the recognisers of drags and pinches to the camera, and what they steer. All of them are switched
// off until PanZoom.
#include "game/input/camera/CameraGesture.h"

#include "engine/render/Camera.h"
#include "game/Common.h"
#include "game/input/KeyInput.h"
#include "game/input/camera/CameraRange.h"
#include "game/input/camera/ViewHeading.h"

namespace game {
namespace {

constexpr float kMetresPerPixel = 0.02f;  // at the widest view

float WidthOfView(float degrees) {
  return std::tan(degrees / 2 * kDegToRad);
}

}  // namespace

void PinchZoom::OnCreated() {
  if (const auto* camera = Owner().Get<Camera>()) widest_ = camera->fieldOfView;
}

void PinchZoom::OnPinch(float spread) {
  constexpr float kLeastFieldOfView = 5;
  auto* camera = Owner().Get<Camera>();
  if (!camera || !IsRunning()) return;
  const float narrowest = std::max(widest_ - maxZoomAmount, kLeastFieldOfView);
  // Zooming is by a share and not by degrees, so that the same pinch always enlarges the picture by the same factor.
  // The pan's sensitivity shrinks with the view, so that the ground stays under the finger.
  const float before = camera->fieldOfView;
  const float wanted = before * std::exp(-spread * degreesPerPixel / widest_);
  camera->fieldOfView = std::min(std::max(wanted, narrowest), widest_);
  auto* pan = Owner().Get<TBPanAxis>();
  if (pan) pan->sensitivity *= WidthOfView(camera->fieldOfView) / WidthOfView(before);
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
  pan->sensitivity = kMetresPerPixel;
  pan->smoothSpeed = 3;
  pan->moveArea = &area;
  pr = &Owner().Add<PinchRecognizer>();
  zoom = &Owner().Add<PinchZoom>();
  PanZoom(active_);
}

void CameraGesture::OnFrame() {
  constexpr float kMetresPerSecond = 15;
  if (!active_ || !pan) return;
  const float metres = kMetresPerSecond * Clock::Delta() * pan->sensitivity / kMetresPerPixel;
  pan->idealPos += ViewHeading() * KeyInput::GetWayOfKeys().Normalized() * metres;
}

void CameraGesture::OnDestroyed() {
  Destroy(boundaries_.Get());
}

void CameraGesture::PanZoom(bool active) {
  HOOK(&CameraGesture::PanZoom, this, active);
  if (!std::exchange(active_, active) && active && pan) pan->sensitivity = kMetresPerPixel;  // the view is wide again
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
