// CameraGesture lets the player pan and pinch the camera on its object, to look around the yard at night. The keys that
// steer the avatar by day pan as well.
#pragma once

#include "engine/input/Gestures.h"
#include "game/input/camera/TBPanAxis.h"

namespace game {

// PinchZoom narrows the field of view that the camera had when the PinchZoom was added.
class PinchZoom : public Component, public GestureListener {
 public:
  float maxZoomAmount = 30;  // degrees
  float degreesPerPixel = 0.05f;
  FIELDS(PinchZoom, maxZoomAmount, degreesPerPixel)

  void OnCreated() override;
  void OnPinch(float spread) override;

 private:
  float widest_ = 0;
};

class CameraGesture : public Component {
 public:
  Ref<TBPanAxis> pan;
  Ref<DragRecognizer> dr;
  Ref<PinchZoom> zoom;
  Ref<PinchRecognizer> pr;
  FIELDS(CameraGesture, pan, dr, zoom, pr)

  void PanZoom(bool active);

  void OnStarted() override;
  void OnFrame() override;
  void OnDestroyed() override;

 private:
  void FitBoundaries();  // to the scene's CameraRange, if there is one

  Ref<Object> boundaries_;
  bool active_ = false;
};

}  // namespace game
