// BlackScreenView has the two black bands of a story scene. When the bands have slid in or out, it tells the running
// step to go on.
#pragma once

#include "engine/ui/Rectangle.h"
#include "game/framework/ui/UIPanel.h"

namespace game {

class BlackScreenCtrl : public Hookable {
 public:
  FIELDS(BlackScreenCtrl, uiBase, up, down)

  explicit BlackScreenCtrl(UIPanel* panel);

  void ShowBlack();
  void HideBlack();

 private:
  void SlideTo(float y);

  Ref<UIPanel> uiBase;
  Ref<ui::Rectangle> up, down;
};

class BlackScreenView : public UIPanel {
 public:
  bool isSimple = false;  // the window stands in a scene, and sets itself up
  FIELDS(BlackScreenView, isSimple)

  void Initial() override;
  void OnStarted() override;

 private:
  void SlideIn() { ctrl->ShowBlack(); }
  void SlideOut() { ctrl->HideBlack(); }

  std::shared_ptr<BlackScreenCtrl> ctrl;
};

}  // namespace game
