// PVEMiniMap_View is the radar at the top right. The hero is its middle, and it turns with the camera. Over the plan of
// the place it shows the scene's markers, and a dot for every foe that can be seen.
#pragma once

#include "game/battle/hud/maps/PVEGameObj.h"
#include "game/battle/hud/maps/PlanMap.h"
#include "game/framework/ui/UIView.h"
#include "game/framework/ui/kit/Node.h"

namespace game {

class PVEMiniMap_View : public UIView {
 public:
  float mapScale = 6;  // canvas units for a metre
  FIELDS(PVEMiniMap_View, mapScale)

  std::shared_ptr<UICtrl> NewCtrl() override;
  void OnLate() override;
  void Des(Object* object);
};

class PVEMiniMap_Ctrl : public UICtrl {
 public:
  Ref<Object> player;
  FIELDS(PVEMiniMap_Ctrl, player)

  explicit PVEMiniMap_Ctrl(UIView* view);
  void Redraw();

 private:
  void DropMark(UISubManager* mark);
  void Follow(Object* hero);
  void ShowMarkers(const PlanMap& map, float yaw);
  void ShowFoes(const PlanMap& map);
  void ShowBoxes(const PlanMap& map);

  kit::Node mapCenter, cr_ytz, marker_, foe_, box_;
};

}  // namespace game
