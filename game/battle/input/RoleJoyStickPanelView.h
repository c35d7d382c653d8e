// The on-screen stick of a battle. RoleJoyStickPanelView, the window, feeds the axes that the player walks by.
// RoleJoyStickPanelCtrl, on the stick's knob, feeds the stick that the guard faces along.
#pragma once

#include "engine/fixed/FPVector.h"
#include "engine/ui/events/Event.h"
#include "game/framework/ui/UIPanel.h"

namespace game {

class RoleJoyStickPanelCtrl : public Component, public ui::EventHandler {
 public:
  static constexpr int kOrder = -1;  // runs before the battle reads the stick

  int JoyStickRadius = 200;
  bool isTouched = false;
  Vec2 originPosition;
  FPVec2 touchedAxis;  // from the stick's place of rest, in canvas units
  FIELDS(RoleJoyStickPanelCtrl, JoyStickRadius, isTouched, originPosition, touchedAxis)

  FPVec2 TouchedAxis() const;  // within the unit disc
  void OnPointerDown(const ui::Event& event);
  void OnDrag(const ui::Event& event);
  void OnPointerUp(const ui::Event& event);

  bool Handles(ui::EventKind kind) const override;
  void OnEvent(ui::EventKind kind, const ui::Event& event) override;
  void OnStarted() override;
  void OnFrame() override;
};

class RoleJoyStickPanelView : public UIPanel {
 public:
  static constexpr int kOrder = -1;  // runs after the axes have sunk back, and before the battle reads them

  Ref<Object> joyStick;
  int JoyStickMinRadius = 25;
  int JoyStickRadius = 200;
  bool isTouched = false;
  Vec2 originPosition;
  FPVec2 touchedAxis;
  FIELDS(RoleJoyStickPanelView, joyStick, JoyStickMinRadius, JoyStickRadius, isTouched, originPosition, touchedAxis)

  void JoyStickOnPointerDown(const ui::Event& event);
  void JoyStickOnDrag(const ui::Event& event);
  void JoyStickOnPointerUp(const ui::Event& event);

  void Initial() override;
  void OnCreated() override;
  void OnFrame() override;

 private:
  void FeedAxes(Vec2 offset) const;
};

}  // namespace game
