// TeachRepairToolsView is the lesson's repair shop: it shows what a trade gives, and one button.
#pragma once

#include "game/framework/ui/UIPanel.h"
#include "game/tutorial/lesson/TeachBuildData.h"

namespace game {

class TeachRepairToolsView : public UIPanel {
 public:
  FIELDS(TeachRepairToolsView)

  PanelTables Tables() override;
  void OnCreated() override;

 private:
  void ShowItems(const std::vector<TeachRepairItem>& items);
  void Confirm();
};

}  // namespace game
