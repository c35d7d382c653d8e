// RoleEquipObjPanelView is a tag over a piece of armour that lies in the scene.
#pragma once

#include "game/battle/hud/HudPanel.h"
#include "game/battle/hud/markers/EquipObjData.h"

namespace game {

class RoleEquipObjPanelView : public HudPanel {
 public:
  Vec3 barPosition;
  float offsetY = 1;
  bool isShowPosition = false;
  FIELDS(RoleEquipObjPanelView, barPosition, offsetY, isShowPosition)

  void OnCreated() override;
  void OnLate() override;

 private:
  void SetData(const EquipObjData& armour);
  void Shut();
};

}  // namespace game
