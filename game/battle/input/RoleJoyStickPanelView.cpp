/*
 * Turns a thumb's drag into two separate inputs, with the same pattern in both classes. A touch or
 * drag stores the knob's offset, OnFrame passes it on while the touch lasts, and lifting the thumb
 * puts the knob back and writes zero. RoleJoyStickPanelCtrl writes the offset in canvas units to
 * RoleInputButton, whereas RoleJoyStickPanelView writes it to KeyInput as a share of the radius.
 */
#include "game/battle/input/RoleJoyStickPanelView.h"

#include "game/battle/input/RoleInputButton.h"
#include "game/framework/tools/GOTools.h"
#include "game/input/KeyInput.h"
#include "game/input/sticks/Knob.h"

namespace game {

FPVec2 RoleJoyStickPanelCtrl::TouchedAxis() const {
  HOOK_AS("RoleJoyStickPanelCtrl.get_TouchedAxis", &RoleJoyStickPanelCtrl::TouchedAxis, this);
  return FPVec2::FromFloat(ClampLength(touchedAxis.ToFloat() / float(JoyStickRadius), 1));
}

void RoleJoyStickPanelCtrl::OnPointerDown(const ui::Event& event) {
  HOOK(&RoleJoyStickPanelCtrl::OnPointerDown, this, event);
  isTouched = true;
  // Replaces the offset left from the last touch, which OnPointerUp doesn't clear and OnFrame
  // would otherwise feed again.
  OnDrag(event);
  RoleInputButton::SetButtonTouch(PVPKeyCode::JoyStick_Left, true);
  RoleInputButton::SetJoyStick(PVPKeyCode::JoyStick_Left, {});
}

void RoleJoyStickPanelCtrl::OnDrag(const ui::Event& event) {
  HOOK(&RoleJoyStickPanelCtrl::OnDrag, this, event);
  touchedAxis = FPVec2::FromFloat(DragKnob(Owner(), event, originPosition, JoyStickRadius));
}

void RoleJoyStickPanelCtrl::OnPointerUp(const ui::Event& event) {
  HOOK(&RoleJoyStickPanelCtrl::OnPointerUp, this, event);
  isTouched = false;
  ui::Rectangle::Of(Owner()).SetAnchoredPosition(originPosition);
  RoleInputButton::SetButtonTouch(PVPKeyCode::JoyStick_Left, false);
  // OnFrame stops writing once isTouched is false, so without this zero the stick would keep its
  // last offset.
  RoleInputButton::SetJoyStick(PVPKeyCode::JoyStick_Left, {});
}

bool RoleJoyStickPanelCtrl::Handles(ui::EventKind kind) const {
  return kind == ui::EventKind::Down || kind == ui::EventKind::Drag || kind == ui::EventKind::Up;
}

void RoleJoyStickPanelCtrl::OnEvent(ui::EventKind kind, const ui::Event& event) {
  // Whatever is neither Down nor Drag is taken as Up, so a kind added to Handles needs its own
  // branch here.
  kind == ui::EventKind::Down ? OnPointerDown(event) : kind == ui::EventKind::Drag ? OnDrag(event) : OnPointerUp(event);
}

void RoleJoyStickPanelCtrl::OnStarted() {
  // Has to be read before the first drag, as offsets are measured from here and the knob returns
  // here.
  originPosition = ui::Rectangle::Of(Owner()).AnchoredPosition();
}

void RoleJoyStickPanelCtrl::OnFrame() {
  if (isTouched) RoleInputButton::SetJoyStick(PVPKeyCode::JoyStick_Left, touchedAxis);
}

void RoleJoyStickPanelView::OnCreated() {
  On<&UIPanel::OpenWindow>(PvP_RoleJoyStickPanel::Show);
  On<&UIPanel::CloseWindow>(PvP_RoleJoyStickPanel::Hide);
}

void RoleJoyStickPanelView::Initial() {
  HOOK_OVER(&RoleJoyStickPanelView::Initial, UIPanel::Initial, this);
  UIPanel::Initial();
  joyStick = Owner().FindBelow("JoystickBtn");
  originPosition = ui::Rectangle::Of(*joyStick).AnchoredPosition();
  // The knob and its back share the handlers, and these move the knob whichever of the two was
  // touched.
  for (Object* part : {joyStick.Get(), Owner().FindBelow("JoystickBack")}) {
    GOTools::AddEvent(part, ui::EventKind::Down, Act<&RoleJoyStickPanelView::JoyStickOnPointerDown>(this));
    GOTools::AddEvent(part, ui::EventKind::Drag, Act<&RoleJoyStickPanelView::JoyStickOnDrag>(this));
    GOTools::AddEvent(part, ui::EventKind::Up, Act<&RoleJoyStickPanelView::JoyStickOnPointerUp>(this));
  }
  ShowByScale(&Owner(), false);
  FeedAxes({});
}

void RoleJoyStickPanelView::JoyStickOnPointerDown(const ui::Event& event) {
  HOOK(&RoleJoyStickPanelView::JoyStickOnPointerDown, this, event);
  isTouched = true;
  // Sets touchedAxis for this touch before OnFrame can feed an old one. The axes themselves stay
  // at zero until then.
  JoyStickOnDrag(event);
  FeedAxes({});
}

void RoleJoyStickPanelView::JoyStickOnDrag(const ui::Event& event) {
  HOOK(&RoleJoyStickPanelView::JoyStickOnDrag, this, event);
  const Vec2 offset = DragKnob(*joyStick, event, originPosition, JoyStickRadius);
  // Small offsets count as rest: with the default radii, a length of 24 gives zero, while 25
  // passes and becomes 0.125 of full tilt.
  touchedAxis = FPVec2::FromFloat(offset.Length() < float(JoyStickMinRadius) ? Vec2{} : offset);
}

void RoleJoyStickPanelView::JoyStickOnPointerUp(const ui::Event& event) {
  HOOK(&RoleJoyStickPanelView::JoyStickOnPointerUp, this, event);
  isTouched = false;
  ui::Rectangle::Of(*joyStick).SetAnchoredPosition(originPosition);
  FeedAxes({});
}

void RoleJoyStickPanelView::OnFrame() {
  // Fed on every frame, even for a thumb that lies still, because the axes sink back between
  // frames.
  if (isTouched) FeedAxes(touchedAxis.ToFloat());
}

// FeedAxes divides by the stick's radius, because an axis ends at 1: in canvas units, every direction would become a
// diagonal.
void RoleJoyStickPanelView::FeedAxes(Vec2 offset) const {
  // With a radius of 200, an offset of (100, -50) gives 0.5 and -0.25.
  KeyInput::SetAxis(KeyAxis::Joy1_Horizontal, offset.x / float(JoyStickRadius));
  KeyInput::SetAxis(KeyAxis::Joy1_Vertical, offset.y / float(JoyStickRadius));
}

TYPES(RoleJoyStickPanelView, RoleJoyStickPanelCtrl);

}  // namespace game
