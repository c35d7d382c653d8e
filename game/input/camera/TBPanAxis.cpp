// How TBPanAxis works: a drag moves the wanted position, and the object follows it.
#include "game/input/camera/TBPanAxis.h"

#include "game/input/camera/ViewHeading.h"

namespace game {

// Panning starts from where the camera is now, because it may have followed a target since the last pan.
void TBPanAxis::OnEnabled() {
  idealPos = Owner().Position();
  pendingDrag_ = {};
}

void TBPanAxis::OnStarted() {
  if (Owner().Get<DragRecognizer>()) return;
  Log::Warning("No drag recognizer found on {}. Disabling TBPan.", Owner().name);
  SetEnabled(false);
}

void TBPanAxis::OnDrag(const DragGesture& gesture) {
  HOOK(&TBPanAxis::OnDrag, this, gesture);
  pendingDrag_ = gesture.state == GestureState::Ended ? Vec2{} : gesture.delta;
}

void TBPanAxis::OnFrame() {
  if (pendingDrag_ != Vec2{}) {
    const Vec3 move = MoveOf(std::exchange(pendingDrag_, {}) * sensitivity);
    idealPos -= move;
    OnPan.Raise(this, move);
  }
  idealPos = ConstrainToMoveArea(idealPos);
  Owner().SetPosition(smoothSpeed > 0 ? Lerp(Owner().Position(), idealPos, Clock::Delta() * smoothSpeed) : idealPos);
}

Vec3 TBPanAxis::MoveOf(Vec2 drag) const {
  switch (panAxis) {
    case PanAxis::Local_XY:
      return Owner().Rotation() * Vec3{drag.x, drag.y, 0};
    case PanAxis::Local_XZ:
      return Owner().Rotation() * Vec3{drag.x, 0, drag.y};
    case PanAxis::Global_XY:
      return {drag.x, drag.y, 0};
    case PanAxis::Global_XZ:
      break;
  }
  return ViewHeading() * Vec3{drag.x, 0, drag.y};
}

Vec3 TBPanAxis::ConstrainToMoveArea(Vec3 point) const {
  HOOK(&TBPanAxis::ConstrainToMoveArea, this, point);
  if (!moveArea) return point;
  const auto [min, max] = moveArea->WorldBounds();
  return {std::clamp(point.x, min.x, max.x), std::clamp(point.y, min.y, max.y), std::clamp(point.z, min.z, max.z)};
}

Vec3 TBPanAxis::ConstrainToPanningPlane(Vec3 point) const {
  HOOK(&TBPanAxis::ConstrainToPanningPlane, this, point);
  const Vec3 local = Owner().ToLocal(point);
  return Owner().ToWorld({local.x, local.y, 0});
}

void TBPanAxis::TeleportTo(Vec3 point) {
  HOOK(&TBPanAxis::TeleportTo, this, point);
  idealPos = ConstrainToPanningPlane(point);
  Owner().SetPosition(idealPos);
}

void TBPanAxis::FlyTo(Vec3 point) {
  HOOK(&TBPanAxis::FlyTo, this, point);
  idealPos = ConstrainToPanningPlane(point);
}

TYPES(TBPanAxis, PanAxis);
LIVE_FIELDS(TBPanAxis, OnPan);

}  // namespace game
