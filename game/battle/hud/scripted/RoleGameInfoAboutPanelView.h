// RoleGameInfoAboutPanelView has up to three lines that say which materials the next weapon still needs.
#pragma once

#include "game/battle/hud/HudPanel.h"
#include "game/data/tables/rows/ItemType.h"

namespace game {

struct PvP_RoleGameInfoAboutPanelView_ItemData {
  ItemType itenType{};
  int itemId = 0, currNum = 0, maxNum = 0;
  FIELDS(PvP_RoleGameInfoAboutPanelView_ItemData, itenType, itemId, currNum, maxNum)
};

class RoleGameInfoAboutPanelView : public HudPanel {
 public:
  FIELDS(RoleGameInfoAboutPanelView)

  void OnCreated() override;

 private:
  using Need = PvP_RoleGameInfoAboutPanelView_ItemData;

  void WriteFirst(const Need& need);
  void WriteSecond(const Need& need) { Write("DataB", need); }
  void WriteThird(const Need& need) { Write("DataC", need); }
  void Write(const char* line, const Need& need);
  void CleanItemInfo();
};

}  // namespace game
