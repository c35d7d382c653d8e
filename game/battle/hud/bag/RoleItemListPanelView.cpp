#include "game/battle/hud/bag/RoleItemListPanelView.h"

#include "engine/ui/controls/ScrollView.h"
#include "game/framework/ui/kit/Kit.h"
#include "game/input/KeyCap.h"

namespace game {
namespace {

// This order puts the best item first, and among equals the heaviest.
int RoleItemListPanelSort(const RoleCollectItemData& x, const RoleCollectItemData& y) {
  HOOK_AS("RoleItemListPanelSort.Compare", &RoleItemListPanelSort, x, y);
  const auto key = [](const Item_Fix& item) { return std::tuple(-item.itemQuality, -item.itemWeight, item.itemID); };
  return key(*x.itemdata) < key(*y.itemdata) ? -1 : key(*x.itemdata) > key(*y.itemdata);
}

}  // namespace

PanelTables RoleItemListPanelView::Tables() {
  constexpr TxT kNothingLeft{19113};
  return {.captions = {{"txt_GetAllBtn", TxT::SearchBag_GetAll}, {"noData", kNothingLeft}},
          .clicks = {{"GetAllBtn", [this] { GetALLButtonUpTouch(); }}, {"XBtn", [this] { CloseButtonUpTouch(); }}}};
}

void RoleItemListPanelView::OnCreated() {
  HOOK_OVER(&RoleItemListPanelView::OnCreated, Component::OnCreated, this);
  using Message = PvP_RoleItemListPanel;
  On<&RoleItemListPanelView::Open>(Message::Show);
  On<&RoleItemListPanelView::Shut>(Message::Hide);
  On<&RoleItemListPanelView::UpdateOfThing>(Message::UpdateData);
  On<&RoleItemListPanelView::UpdateOfHolder>(Message::UpdateData);
  On<&RoleItemListPanelView::SetName>(Message::SetName);
  On<&RoleItemListPanelView::BelongTo>(Message::SetItemListID);
  On<&RoleItemListPanelView::BelongToHolder>(Message::SetItemListID);
  On<&RoleItemListPanelView::RemoveWhich>(Message::RemoveWhich);
  On<&RoleItemListPanelView::GetALLButtonUpTouch>(Message::SendGetAllbtnDown);
}

void RoleItemListPanelView::Open() {
  HOOK(&RoleItemListPanelView::Open, this);
  OpenWindow();
  Child("List").As<ui::ScrollView>().SetContentPosition({});
  ShowKeyCap(Child("KeyBg"), KeyBtn::GetAllList);
}

void RoleItemListPanelView::Shut() {
  CloseWindow();
  shown_ = {};
  CleanAll();
}

void RoleItemListPanelView::Hide() {
  HOOK_OVER(&RoleItemListPanelView::Hide, HudPanel::Hide, this);
  HudPanel::Hide();
  shown_.holder = nullptr;
}

void RoleItemListPanelView::SetName(const std::string& title) {
  HOOK(&RoleItemListPanelView::SetName, this, title);
  Child("Name").Text(title);
}

void RoleItemListPanelView::UpdateOfThing(const Rows& rows, int listId) {
  if (listId == shown_.listId) SetGridData(rows);
}

void RoleItemListPanelView::UpdateOfHolder(const Rows& rows, Component* holder) {
  if (holder == shown_.holder.Get()) SetGridData(rows);
}

void RoleItemListPanelView::CleanAll() {
  HOOK(&RoleItemListPanelView::CleanAll, this);
  SetGridData({});
}

// SetGridData shows only what has been confirmed. A row stays until its stack is really taken, because a stack that is
// too heavy would otherwise vanish from the list.
void RoleItemListPanelView::SetGridData(const Rows& rows) {
  HOOK(&RoleItemListPanelView::SetGridData, this, rows);
  showData.clear();
  for (const RoleItemListPanelSetItemData& row : rows)
    if (const auto entry = RoleCollectItemData::Of(row.itemType, row.itemID, row.num); entry.itemdata && entry.num > 0)
      showData.push_back(entry);
  std::ranges::stable_sort(showData, [](const auto& x, const auto& y) { return RoleItemListPanelSort(x, y) < 0; });
  Child("noData").Show(showData.empty());
  Child("GetAllBtn").Enable(!showData.empty());
  Child("ItemGird")
      .Repeat(
          showData, [](kit::Node row, const auto& entry) { row.As<ItemCell>().ShowStack(*entry.itemdata, entry.num); },
          [this](const auto& entry) { ButtonDownTouch(entry); });
}

void RoleItemListPanelView::ButtonDownTouch(const RoleCollectItemData& entry) {
  HOOK_AS("RoleItemListPanelGrid.ButtonDownTouch", &RoleItemListPanelView::ButtonDownTouch, this, entry);
  HudActions::Current().Take(shown_, entry.Stack());
}

void RoleItemListPanelView::RemoveWhich(int itemId, ItemType type) {
  HOOK(&RoleItemListPanelView::RemoveWhich, this, itemId, type);
  std::erase_if(showData, [&](const auto& entry) {
    return entry.itemdata->itemID == itemId && entry.itemdata->itemType == type;
  });
}

void RoleItemListPanelView::GetALLButtonUpTouch() {
  HOOK(&RoleItemListPanelView::GetALLButtonUpTouch, this);
  if (IsVisible()) HudActions::Current().TakeAll(shown_);
}

void RoleItemListPanelView::CloseButtonUpTouch() {
  HOOK(&RoleItemListPanelView::CloseButtonUpTouch, this);
  HudActions::Current().CloseList(shown_);
}

TYPES(RoleItemListPanelView);

}  // namespace game
