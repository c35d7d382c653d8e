// InputView is the on-screen stick of the base. It feeds the first pair of axes with a direction.
#pragma once

#include "engine/ui/events/Event.h"
#include "game/framework/ui/UIPanel.h"

namespace game {

// BuildJoyStick is on the stick's knob, which follows the finger within a circle around its place of rest.
class BuildJoyStick : public Component, public ui::EventHandler {
 public:
  static constexpr int kOrder = -1;  // after the axes have sunk back, before the scene reads them

  int JoyStickRadius = 86;
  bool isTouched = false;
  Vec2 originPosition;
  Vec2 touchedAxis;  // from the place of rest, in canvas units
  Signal<Vec3> onDragCallBack;
  Signal<> onDragEndCallBack;  // the knob was released, or is back near the middle
  FIELDS(BuildJoyStick, JoyStickRadius, isTouched, originPosition, touchedAxis)

  Vec2 TouchedAxis() const;  // within the unit disc
  void OnPointerDown(const ui::Event& event);
  void OnDrag(const ui::Event& event);
  void OnPointerUp(const ui::Event& event);
  void SetMove(Vec2 axis);

  bool Handles(ui::EventKind kind) const override;
  void OnEvent(ui::EventKind kind, const ui::Event& event) override;
  void OnStarted() override;
  void OnFrame() override;
};

class InputView : public UIPanel {
 public:
  Ref<BuildJoyStick> joyStick;
  bool stickUse = false;
  FIELDS(InputView, joyStick, stickUse)

  void OnDragCallBack(Vec3 direction);
  void OnDragEndCallBack();

  void Initial() override;
  void Delete() override;
  void OnCreated() override;
  void OnLate() override;

 private:
  void Open();
  void Close();
};

}  // namespace game
