// RoleInfoDataPanelView shows the hero's eight figures as they change. It listens to them only while it is shown.
#pragma once

#include "game/battle/hud/HudPanel.h"
#include "game/data/roles/RelayRoleNet.h"

namespace game {

class RoleInfoDataPanelView : public HudPanel {
 public:
  std::shared_ptr<RelayRoleNet> role;
  FIELDS(RoleInfoDataPanelView, role)

  PanelTables Tables() override;
  void OnCreated() override;
  void Initial() override;
  void Show() override;
  void Hide() override;
  void Delete() override;

 private:
  void Toggle();
  void ShowFigures();

  std::vector<Subscription> listening_;
};

}  // namespace game
