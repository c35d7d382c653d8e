// The window BuildObj shows nothing: it is there to take the messages for the expedition car.
#pragma once

#include "game/base/scene/PortalTween.h"
#include "game/framework/ui/UIPanel.h"

namespace game {

class BuildObjCtrl : public Hookable {
 public:
  Ref<PortalTween> portalTween;  // none in a scene without the car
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
