// TBPanAxis glides its object against a drag, so that the scene seems to follow the finger.
#pragma once

#include "engine/input/Gestures.h"
#include "engine/physics/Collider.h"
#include "game/Common.h"

namespace game {

enum class PanAxis { Local_XY, Local_XZ, Global_XY, Global_XZ };
ENUM(PanAxis, Local_XY, Local_XZ, Global_XY, Global_XZ)

class TBPanAxis : public Component, public GestureListener {
 public:
  PanAxis panAxis = PanAxis::Global_XZ;
  float sensitivity = 1;   // metres for a pixel
  float smoothSpeed = 10;  // 0 or less moves at once
  Ref<BoxCollider> moveArea;
  Vec3 idealPos;
  Signal<TBPanAxis*, Vec3> OnPan;
  FIELDS(TBPanAxis, panAxis, sensitivity, smoothSpeed, moveArea, idealPos)

  void OnDrag(const DragGesture& gesture) override;
  Vec3 ConstrainToMoveArea(Vec3 point) const;
  Vec3 ConstrainToPanningPlane(Vec3 point) const;
  void TeleportTo(Vec3 point);
  void FlyTo(Vec3 point);

  void OnEnabled() override;
  void OnStarted() override;
  void OnFrame() override;

 private:
  Vec3 MoveOf(Vec2 drag) const;

  Vec2 pendingDrag_;
};

}  // namespace game
