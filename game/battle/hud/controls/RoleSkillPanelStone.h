// RoleSkillPanelStone makes the stone's button a small stick: press to aim, drag to turn, let go to throw, or let go
// over the cross to keep the stone.
#pragma once

#include "engine/ui/events/Event.h"
#include "game/Common.h"

namespace game {

class RoleSkillPanelStone : public Component, public ui::EventHandler {
 public:
  float JoyStickRadius = 80;
  Ref<Object> knob, ring, cancel;
  Ref<Object> indicator;  // an arrow that starts at the hero's feet
  Ref<Object> player;
  bool isClick = false, isCancel = false;
  Vec2 touchedAxis;  // on the screen
  FIELDS(RoleSkillPanelStone, JoyStickRadius, knob, ring, cancel, indicator, player, isClick, isCancel, touchedAxis)

  bool Handles(ui::EventKind kind) const override;
  void OnEvent(ui::EventKind kind, const ui::Event& event) override;
  void OnLate() override;
  void OnDisabled() override;

  void OnPointerDown();
  void OnDrag(const ui::Event& event);
  void OnPointerUp();
  void SetSkillShowColor();
  Vec2 TouchedAxis() const;  // within the unit disc

 private:
  void Aim(bool aiming);
};

}  // namespace game
