// RoleLv2PanelControlPanelView is the bar that opens one of the four older side panels. Below them lies an invisible
// layer that closes the open panel.
#pragma once

#include "game/battle/hud/HudPanel.h"

namespace game {

enum class ShowWhichPanel { None, Weapon, CollectBag, RoleDataPanel, RoleListPillPanel };
ENUM(ShowWhichPanel, None, Weapon, CollectBag, RoleDataPanel, RoleListPillPanel)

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

class RoleCloseAllLv2PanelView : public HudPanel {
 public:
  FIELDS(RoleCloseAllLv2PanelView)

  PanelTables Tables() override;
  void OnCreated() override;

 private:
  void CloseAll();
};

}  // namespace game
