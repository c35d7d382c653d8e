// RoleCloseAllLv2PanelView is an invisible layer below a box about a worn piece, the weapon or a side panel. A press
// beside the box closes it.
#pragma once

#include "game/battle/hud/HudPanel.h"

namespace game {

class RoleCloseAllLv2PanelView : public HudPanel {
 public:
  FIELDS(RoleCloseAllLv2PanelView)

  PanelTables Tables() override;
  void OnCreated() override;

 private:
  void CloseAll();
};

}  // namespace game
