// BuildObjView is a window that shows nothing: it takes the messages for the car in the yard, with which heroes leave
// for an outing.
#pragma once

#include "game/base/yard/PortalTween.h"
#include "game/framework/ui/UIPanel.h"

namespace game {

class BuildObjCtrl : public Hookable {
 public:
  Ref<PortalTween> portalTween;  // null in a scene without the car
  FIELDS(BuildObjCtrl, portalTween)

  BuildObjCtrl();

  void SetPortal(bool IsShow);
  void SetPortalMove();
  void SetIdio();
};

class BuildObjView : public UIPanel {
 public:
  std::shared_ptr<BuildObjCtrl> ctrl;
  FIELDS(BuildObjView, ctrl)

  void Initial() override;
  void OnCreated() override;

 private:
  void OnDelete();
  void OnShowCar(bool show);
  void OnMoveCar(bool move);
};

}  // namespace game
