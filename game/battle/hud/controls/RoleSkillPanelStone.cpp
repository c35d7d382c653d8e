/*
 * Turns a press, a drag and a release on the button into the direction of a throw. touchedAxis
 * carries that direction from step to step: the press sets it from the hero's facing, a drag
 * replaces it, and the release hands it to Throw. Aim begins and ends each gesture and resets what
 * the player sees and what the input reads, while OnLate keeps the arrow at the hero's feet.
 */
#include "game/battle/hud/controls/RoleSkillPanelStone.h"

#include "engine/ui/Rectangle.h"
#include "engine/ui/controls/Control.h"
#include "game/battle/hud/HudActions.h"
#include "game/battle/hud/HudPanel.h"
#include "game/battle/input/RoleInputButton.h"
#include "game/battle/rules/FlyItemService.h"
#include "game/data/tables/StaticData.h"
#include "game/data/tables/rows/BattleGear.h"
#include "game/framework/ui/kit/Kit.h"
#include "game/input/camera/SceneCamera.h"
#include "game/scene/GameScene.h"

namespace game {

bool RoleSkillPanelStone::Handles(ui::EventKind kind) const {
  return kind == ui::EventKind::Down || kind == ui::EventKind::Drag || kind == ui::EventKind::Up;
}

void RoleSkillPanelStone::OnEvent(ui::EventKind kind, const ui::Event& event) {
  if (kind == ui::EventKind::Down) return OnPointerDown();
  // A drag or a release counts only after a press that was accepted. Everything but a drag ends
  // the gesture here, so a further kind in Handles needs its own branch.
  if (isClick) kind == ui::EventKind::Drag ? OnDrag(event) : OnPointerUp();
}

// OnPointerDown prepares for a tap, which throws in the direction that the hero faces. The input turns every offset by
// the camera, so the direction is turned back first.
void RoleSkillPanelStone::OnPointerDown() {
  HOOK(&RoleSkillPanelStone::OnPointerDown, this);
  // RoleSkillPanelView disables the button during the cool-down and without stones, and this check
  // is what makes that stop the aiming.
  if (!player || !Owner().Get<ui::Control>()->IsInteractable()) return;
  const SceneCamera& eye = *GameScene::scene()->camera();
  const Vec3 facing = player->Forward();
  // Each dot product tells how far the hero faces along one axis of the screen. If he faces where
  // the camera puts the screen's right, the result is (1, 0) * 80 = (80, 0).
  touchedAxis =
      Vec2{Dot(facing, eye.JoyStickToWorld(Vec2{1, 0})), Dot(facing, eye.JoyStickToWorld(Vec2{0, 1}))} * JoyStickRadius;
  RoleInputButton::CleanClick();
  // Aim leaves touchedAxis alone, so a tap without a drag throws in the direction just set.
  Aim(true);
}

void RoleSkillPanelStone::OnDrag(const ui::Event& event) {
  HOOK(&RoleSkillPanelStone::OnDrag, this, event);
  const Vec2 offset = ui::Rectangle::Of(*ring).ScreenToLocal(event.position).value_or(Vec2{});
  // The knob stays within the ring: an offset of (120, 160) has length 200 and becomes (48, 64),
  // while (30, 40) stays as it is.
  const Vec2 held = offset.Normalized() * std::min(offset.Length(), JoyStickRadius);
  // The exact centre has no direction, so the last one is kept.
  if (held != Vec2{}) touchedAxis = held;
  ui::Rectangle::Of(*knob).SetAnchoredPosition(held);
  // The cross is tested with the pointer's own position and not with the held one, so it may lie
  // outside the ring.
  isCancel = ui::Rectangle::Of(*cancel).ContainsScreenPoint(event.position);
  RoleInputButton::SetJoyStick(PVPKeyCode::JoyStick_Right, FPVec2::FromFloat(touchedAxis));
}

void RoleSkillPanelStone::OnPointerUp() {
  HOOK(&RoleSkillPanelStone::OnPointerUp, this);
  // isCancel must be read before Aim, which clears it.
  if (!isCancel) HudActions::Current().Throw(touchedAxis);
  Aim(false);
}

void RoleSkillPanelStone::OnDisabled() {
  HOOK_OVER(&RoleSkillPanelStone::OnDisabled, Component::OnDisabled, this);
  // If the button disappears under the finger, the aim ends without a throw.
  if (isClick) Aim(false);
}

void RoleSkillPanelStone::Aim(bool aiming) {
  isClick = aiming;
  isCancel = false;
  for (const Ref<Object>& part : {ring, cancel, indicator}) kit::Node(part).Show(aiming);
  if (knob) ui::Rectangle::Of(*knob).SetAnchoredPosition({});
  RoleInputButton::SetButtonTouch(PVPKeyCode::JoyStick_Right, aiming);
  RoleInputButton::SetJoyStick(PVPKeyCode::JoyStick_Right, {});
}

void RoleSkillPanelStone::OnLate() {
  HOOK_OVER(&RoleSkillPanelStone::OnLate, Component::OnLate, this);
  if (!isClick || !player) return;
  const Vec3 feet = player->Position(), ahead = feet + GameScene::scene()->camera()->JoyStickToWorld(touchedAxis);
  // The angle is measured between two points on the canvas, because the view of the camera can
  // distort directions on the ground. A way of (1, 1) turns the arrow by 45 degrees.
  const Vec3 way = UIWindows::WorldToCanvasPoint(ahead) - UIWindows::WorldToCanvasPoint(feet);
  PlaceOver(*indicator, feet);
  indicator->SetLocalRotation(Quat::Euler({0, 0, std::atan2(way.y, way.x) * kRadToDeg}));
  SetSkillShowColor();
}

void RoleSkillPanelStone::SetSkillShowColor() {
  HOOK_AS("RoleSkillPanelCtrl.SetSkillShowColor", &RoleSkillPanelStone::SetSkillShowColor, this);
  const HudActions& actions = HudActions::Current();
  const auto* stone = StaticData::Current().StaticFix<WeaponRangedFix>(FlyItemService::kStone);
  // At a stop, or without a row for the stone, the hero does not count as tired. Tiredness changes
  // the colour here and does not keep OnPointerUp from calling Throw.
  const bool tired = !actions.IsStop() && stone && actions.HeroVitals().vit < float(stone->useVit);
  kit::Node(indicator)["SkillShowImage"].Tint(tired || isCancel ? kit::Ink::Monster : kit::Ink::Amber);
  kit::Node(cancel).Style(isCancel ? "Danger" : "BattlePlate");
}

Vec2 RoleSkillPanelStone::TouchedAxis() const {
  HOOK_AS("RoleSkillPanelStone.get_TouchedAxis", &RoleSkillPanelStone::TouchedAxis, this);
  // An axis of (48, 64) becomes (0.6, 0.8).
  return ClampLength(touchedAxis / JoyStickRadius, 1);
}

TYPES(RoleSkillPanelStone);

}  // namespace game
