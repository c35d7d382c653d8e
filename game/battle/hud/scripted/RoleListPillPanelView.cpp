#include "game/battle/hud/scripted/RoleListPillPanelView.h"

#include "game/battle/hud/HudActions.h"
#include "game/battle/hud/bag/ItemCell.h"
#include "game/battle/hud/scripted/RoleLv2PanelControlPanelView.h"
#include "game/framework/ui/kit/Kit.h"

namespace game {

int RoleListPillPanelViewSort::Compare(const PillPanelPillData& x, const PillPanelPillData& y) {
  HOOK(&RoleListPillPanelViewSort::Compare, x, y);
  return x.itemId - y.itemId;
}

PanelTables RoleListPillPanelView::Tables() {
  constexpr TxT kMedicine{19127};
  return {.captions = {{"txt_Title", kMedicine}}};
}

void RoleListPillPanelView::OnCreated() {
  HOOK_OVER(&RoleListPillPanelView::OnCreated, Component::OnCreated, this);
  OpensAndClosesOn(PvP_RoleListPillPanel::Show, PvP_RoleListPillPanel::Hide);
  On<&RoleListPillPanelView::SetNum>(PvP_RoleListPillPanel::UpdateData);
  On<&RoleListPillPanelView::Ignore>(PvP_RoleListPillPanel::UpdateData);  // the stall's messages have the same number
}

void RoleListPillPanelView::Initial() {
  HOOK_OVER(&RoleListPillPanelView::Initial, HudPanel::Initial, this);
  HudPanel::Initial();
  ShowSlots();
}

void RoleListPillPanelView::SetNum(const PillPanelPillData& pills) {
  HOOK_AS("RoleListPillPanel_Grid.SetNum", &RoleListPillPanelView::SetNum, this, pills);
  if (pills.itemType != ItemType::Pills || !pillItemData.Contains(pills.itemId)) return;
  pillItemData[pills.itemId] = pills.itemNum;
  ShowSlots();
}

void RoleListPillPanelView::ShowSlots() {
  std::vector<RoleCollectItemData> slots;
  for (const auto& [id, count] : pillItemData)
    if (const auto slot = RoleCollectItemData::Of(ItemType::Pills, id, count); slot.itemdata) slots.push_back(slot);
  Child("Pill").Repeat(
      slots,
      [](kit::Node row, const auto& slot) {
        row.Enable(slot.num > 0).template As<ItemCell>().ShowStack(*slot.itemdata, slot.num);
      },
      [this](const auto& slot) { Swallow(slot.itemdata->itemID); });
}

void RoleListPillPanelView::Swallow(int itemId) {
  HOOK_AS("RoleListPillPanel_Grid.ButonSetButtonDownTouch", &RoleListPillPanelView::Swallow, this, itemId);
  PressInMatch(PVPKeyCode::Pill, InputCmdUseType::Pills, itemId, 1);
  SendMsgEasy(PvP_RoleLv2PanelControlPanel::ShowWhich, ShowWhichPanel::RoleListPillPanel);
}

TYPES(RoleListPillPanelView, RoleListPillPanelViewSort, PillPanelPillData);

}  // namespace game
