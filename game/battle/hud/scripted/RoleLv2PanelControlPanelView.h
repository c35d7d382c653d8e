// RoleLv2PanelControlPanelView is the bar that opens one of the four older side panels.
#pragma once

#include "game/battle/hud/HudPanel.h"

namespace game {

class RoleLv2PanelControlPanelView : public HudPanel {
 public:
  ShowWhichPanel nowPanel{};
  FIELDS(RoleLv2PanelControlPanelView, nowPanel)

  PanelTables Tables() override;
  void OnCreated() override;
  void OnClickShowWhichPanel(ShowWhichPanel which);

 private:
  void ShowUpdate();
  void ShowTip();
  void CloseAll();
};

}  // namespace game
