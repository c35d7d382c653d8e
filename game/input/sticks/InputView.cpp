// How the finger moves the knob, and the knob the axes.
#include "game/input/sticks/InputView.h"

#include "engine/ui/Rectangle.h"
#include "game/Common.h"
#include "game/input/KeyInput.h"
#include "game/input/sticks/Knob.h"

namespace game {
namespace {

constexpr float kThreshold = 0.25f;  // for each axis alone
constexpr int kBaseRadius = 200;

void SetAxes(Vec3 direction) {
  KeyInput::SetAxis(KeyAxis::Joy1_Horizontal, direction.x);
  KeyInput::SetAxis(KeyAxis::Joy1_Vertical, direction.z);
}

}  // namespace

void BuildJoyStick::OnStarted() {
  originPosition = ui::Rectangle::Of(Owner()).AnchoredPosition();
}

bool BuildJoyStick::Handles(ui::EventKind kind) const {
  return kind == ui::EventKind::Down || kind == ui::EventKind::Drag || kind == ui::EventKind::Up;
}

void BuildJoyStick::OnEvent(ui::EventKind kind, const ui::Event& event) {
  if (kind == ui::EventKind::Down) OnPointerDown(event);
  if (kind == ui::EventKind::Drag) OnDrag(event);
  if (kind == ui::EventKind::Up) OnPointerUp(event);
}

Vec2 BuildJoyStick::TouchedAxis() const {
  HOOK_AS("BuildJoyStick.get_TouchedAxis", &BuildJoyStick::TouchedAxis, this);
  return ClampLength(touchedAxis / float(JoyStickRadius), 1);
}

void BuildJoyStick::OnPointerDown(const ui::Event& event) {
  HOOK(&BuildJoyStick::OnPointerDown, this, event);
  isTouched = true;
  OnDrag(event);
  SetMove(TouchedAxis());
}

void BuildJoyStick::OnDrag(const ui::Event& event) {
  HOOK(&BuildJoyStick::OnDrag, this, event);
  touchedAxis = DragKnob(Owner(), event, originPosition, JoyStickRadius);
}

void BuildJoyStick::OnPointerUp(const ui::Event& event) {
  HOOK(&BuildJoyStick::OnPointerUp, this, event);
  isTouched = false;
  touchedAxis = {};
  ui::Rectangle::Of(Owner()).SetAnchoredPosition(originPosition);
  onDragEndCallBack.Raise();
}

void BuildJoyStick::OnFrame() {
  if (isTouched) SetMove(TouchedAxis());
}

void BuildJoyStick::SetMove(Vec2 axis) {
  HOOK(&BuildJoyStick::SetMove, this, axis);
  if (std::max(std::abs(axis.x), std::abs(axis.y)) >= kThreshold)
    onDragCallBack.Raise({axis.x, 0, axis.y});
  else
    onDragEndCallBack.Raise();
}

void InputView::OnCreated() {
  On<&InputView::Open>(UIInputPanel::Show);
  On<&InputView::Close>(UIInputPanel::Hide);
}

void InputView::Initial() {
  HOOK_OVER(&InputView::Initial, UIPanel::Initial, this);
  UIPanel::Initial();
  joyStick = AddGOComponent<BuildJoyStick>("StickCtrl");
  joyStick->JoyStickRadius = kBaseRadius;
  joyStick->onDragCallBack.Add(Act<&InputView::OnDragCallBack>(this));
  joyStick->onDragEndCallBack.Add(Act<&InputView::OnDragEndCallBack>(this));
}

void InputView::Delete() {
  HOOK_OVER(&InputView::Delete, UIPanel::Delete, this);
  joyStick->isTouched = false;
  OnDragEndCallBack();
  UIPanel::Delete();
}

void InputView::Open() {
  OpenWindow();
  SendMsgEasy(QuestEvent::QuestDo);
}

void InputView::Close() {
  CloseWindow();
  SendMsgEasy(QuestEvent::QuestDo);
}

void InputView::OnDragCallBack(Vec3 direction) {
  HOOK(&InputView::OnDragCallBack, this, direction);
  stickUse = true;
  SetAxes(direction.Normalized());
}

void InputView::OnDragEndCallBack() {
  HOOK(&InputView::OnDragEndCallBack, this);
  if (std::exchange(stickUse, false)) SetAxes({});
}

// OnLate runs after the scene has read the axes and sets them back, because the arrow keys feed the same axes. So they
// only count while they are held.
void InputView::OnLate() {
  if (!stickUse) SetAxes({});
}

TYPES(InputView, BuildJoyStick);
LIVE_FIELDS(BuildJoyStick, onDragCallBack, onDragEndCallBack);

}  // namespace game
