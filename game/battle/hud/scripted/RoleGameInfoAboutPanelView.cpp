/*
 * Each of three messages writes one line with an item's name and its current and needed numbers,
 * and a cleaning message empties all the lines and hides the panel.
 */
#include "game/battle/hud/scripted/RoleGameInfoAboutPanelView.h"

#include "game/data/tables/StaticData.h"
#include "game/data/tables/rows/Item_Fix.h"
#include "game/framework/ui/kit/ItemLook.h"

namespace game {

void RoleGameInfoAboutPanelView::OnCreated() {
  HOOK_OVER(&RoleGameInfoAboutPanelView::OnCreated, Component::OnCreated, this);
  using Message = PvP_RoleGameInfoAboutPanel;
  OpensAndClosesOn(Message::Show, Message::Hide);
  On<&RoleGameInfoAboutPanelView::WriteFirst>(Message::UpdateItemAInfo);
  On<&RoleGameInfoAboutPanelView::WriteSecond>(Message::UpdateItemBInfo);
  On<&RoleGameInfoAboutPanelView::WriteThird>(Message::UpdateItemCInfo);
  On<&RoleGameInfoAboutPanelView::CleanItemInfo>(Message::CleanItemInfo);
}

// Only the first line shows the panel. The second and third merely write their text, so they rely
// on it being shown already.
void RoleGameInfoAboutPanelView::WriteFirst(const Need& need) {
  Show();
  Write("DataA", need);
}

void RoleGameInfoAboutPanelView::Write(const char* line, const Need& need) {
  // An item that is not in the tables leaves the line's former text in place.
  if (const Item_Fix* item = StaticData::Current().FindItem(need.itenType, need.itemId))
    Child(line).Text(TxT::pvpMaking_data, item->itemName, items::NeedColorTag(need.currNum, need.maxNum), need.currNum,
                     need.maxNum);
}

void RoleGameInfoAboutPanelView::CleanItemInfo() {
  HOOK(&RoleGameInfoAboutPanelView::CleanItemInfo, this);
  Hide();
  for (const char* line : {"DataA", "DataB", "DataC"}) Child(line).Text(std::string());
}

TYPES(RoleGameInfoAboutPanelView, PvP_RoleGameInfoAboutPanelView_ItemData);

}  // namespace game
