// RoleCalculatePanelView asks how many of a stack to drop. A digit is the amount itself.
#pragma once

#include "game/battle/hud/HudPanel.h"
#include "game/data/tables/rows/ItemType.h"

namespace game {

struct CalculateData {
  int itemId = 0;
  ItemType itemType{};
  int itemNum = 0;
  FIELDS(CalculateData, itemId, itemType, itemNum)
};

class RoleCalculatePanelView : public HudPanel {
 public:
  CalculateData calculateData;
  int howMany = 0;
  FIELDS(RoleCalculatePanelView, calculateData, howMany)

  PanelTables Tables() override;
  void OnCreated() override;
  void Initial() override;
  void Show() override;
  void OnFrame() override;
  void DropPanelShow(int amount);  // an amount below 0 means all

 private:
  void SetItem(const CalculateData& stack);
  void Confirm();
};

}  // namespace game
