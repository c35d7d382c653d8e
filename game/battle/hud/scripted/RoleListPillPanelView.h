// RoleListPillPanelView shows six kinds of pill, with how many of each the hero carries. A click takes one.
#pragma once

#include "game/battle/hud/HudPanel.h"
#include "game/data/tables/rows/ItemType.h"

namespace game {

struct PillPanelPillData {
  int itemId = 0, itemNum = 0;
  ItemType itemType{};
  FIELDS(PillPanelPillData, itemId, itemNum, itemType)
};

// RoleListPillPanelViewSort orders pills by id, for scripts that list them. Compare is negative if x comes first.
struct RoleListPillPanelViewSort {
  static int Compare(const PillPanelPillData& x, const PillPanelPillData& y);
  FIELDS(RoleListPillPanelViewSort)
};

class RoleListPillPanelView : public HudPanel {
 public:
  Dictionary<int, int> pillItemData{{1001, 0}, {1002, 0}, {1003, 0}, {2001, 0}, {2002, 0}, {2003, 0}};  // counts by id
  FIELDS(RoleListPillPanelView, pillItemData)

  PanelTables Tables() override;
  void OnCreated() override;
  void Initial() override;

 private:
  void SetNum(const PillPanelPillData& pills);
  void ShowSlots();
  void Swallow(int itemId);
};

}  // namespace game
