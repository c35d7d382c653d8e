#include "game/battle/hud/bag/RoleCollectItemBagPanelView.h"

#include "game/battle/hud/HudActions.h"
#include "game/battle/hud/bag/RoleCalculatePanelView.h"
#include "game/battle/map/GamePVPSceneData.h"
#include "game/battle/world/BattleWorld.h"
#include "game/data/tables/StaticData.h"
#include "game/data/tables/rows/Item_Fix.h"
#include "game/framework/ui/kit/ItemLook.h"
#include "game/framework/ui/kit/Kit.h"

namespace game {
namespace {

// This order puts the heaviest stack first.
int RoleCollectItemBagPanel_WeightSort(const RoleCollectItemData& x, const RoleCollectItemData& y) {
  HOOK_AS("RoleCollectItemBagPanel_WeightSort.Compare", &RoleCollectItemBagPanel_WeightSort, x, y);
  return x.Weight() != y.Weight() ? y.Weight() - x.Weight() : x.itemdata->itemID - y.itemdata->itemID;
}

// This order puts the best item first.
int RoleCollectItemBagPanelSort(const RoleCollectItemData& x, const RoleCollectItemData& y) {
  HOOK_AS("RoleCollectItemBagPanelSort.Compare", &RoleCollectItemBagPanelSort, x, y);
  const int better = y.itemdata->itemQuality - x.itemdata->itemQuality;
  return better != 0 ? better : RoleCollectItemBagPanel_WeightSort(x, y);
}

}  // namespace

PanelTables RoleCollectItemBagPanelView::Tables() {
  constexpr TxT kBag{19112};
  return {.captions = {{"txt_Title", kBag},
                       {"WeightDes", TxT::outTask_roleBag_weight},
                       {"txt_SortBtn", TxT::RoleBag_Sort},
                       {"txt_DropBtn", TxT::RoleBag_Drop}},
          .clicks = {{"Button", [this] { Close(); }},
                     {"WeightSortBtn", [this] { WeightSortCallBack(); }},
                     {"DropItemBtn_Enable", [this] { DropPanelShow(); }}}};
}

void RoleCollectItemBagPanelView::OnCreated() {
  HOOK_OVER(&RoleCollectItemBagPanelView::OnCreated, Component::OnCreated, this);
  using Message = PvP_RoleCollectItemBagPanel;
  On<&RoleCollectItemBagPanelView::OpenUnlessEmpty>(Message::Show);
  On<&RoleCollectItemBagPanelView::Shut>(Message::Hide);
  On<&RoleCollectItemBagPanelView::SetMaxWeight>(Message::SetMaxWeight);
  On<&RoleCollectItemBagPanelView::SetItemData>(Message::SetItemData);
  On<&RoleCollectItemBagPanelView::WeighDressings>(PvP_RoleUseItemTip::ShowBandage);
  On<&RoleCollectItemBagPanelView::WeighMaterial>(PvP_RoleWeaponInfoPanel::SetCurrNum);
  On<&RoleCollectItemBagPanelView::SetClickWhich>(Message::SetClickWhich);
  // Scripts know HideWeight and HideDrop by each other's names.
  On<&RoleCollectItemBagPanelView::HideDropButton>(Message::HideWeight);
  On<&RoleCollectItemBagPanelView::HideLoad>(Message::HideDrop);
}

void RoleCollectItemBagPanelView::Initial() {
  HOOK_OVER(&RoleCollectItemBagPanelView::Initial, HudPanel::Initial, this);
  HudPanel::Initial();
  const BattleWorld* battle = BattleWorld::CurrentIfAny();
  if (battle && IDExtensions::IsPharosPVP(battle->sceneId)) defaultWeight = battle->sceneData->maxWeight.ToInt();
  if (battle && IDExtensions::IsTeachPVE(battle->sceneId)) HideDropButton();  // nothing can be dropped in a lesson
}

// OpenUnlessEmpty says in a line of the feed that the bag is empty. A message box would stop the hero during a fight.
void RoleCollectItemBagPanelView::OpenUnlessEmpty() {
  if (!itemDataList.empty()) return OpenWindow();
  Close();
  SendMsgEasy(PVP_RoleShowLogPanel::ShowStringHaveCD, TxTExtensions::txt(TxT::RoleCalculate_Nothing));
}

void RoleCollectItemBagPanelView::Show() {
  HOOK_OVER(&RoleCollectItemBagPanelView::Show, HudPanel::Show, this);
  HudPanel::Show();
  ShowListData();
}

void RoleCollectItemBagPanelView::Shut() {
  CloseWindow();
  CloseKeypad();
}

void RoleCollectItemBagPanelView::Close() {
  HOOK(&RoleCollectItemBagPanelView::Close, this);
  SendMsgEasy(PvP_NewBag::CloseBag);
}

void RoleCollectItemBagPanelView::SetMaxWeight(int grams) {
  HOOK_AS("RoleCollectItemBagPanelCtrl.SetMaxWeight", &RoleCollectItemBagPanelView::SetMaxWeight, this, grams);
  maxWeight = float(grams);
  UpdateWeight();
}

// WeighDressings adds the bandages to the load. They hang on the hero's belt and are not listed.
void RoleCollectItemBagPanelView::WeighDressings(int count) {
  const Item_Fix* dressing = StaticData::Current().FindItem(ItemType::Pills, HudActions::Current().Dressing());
  dressings_ = dressing ? float(dressing->itemWeight * count) : 0;
  UpdateWeight();
}

// WeighMaterial adds what weapons are made and repaired of. It is not listed either.
void RoleCollectItemBagPanelView::WeighMaterial(const RoleWeaponInfoPanelItemCurrNum& carried) {
  const Item_Fix* material = StaticData::Current().FindItem(ItemType::Material_Battle, carried.itemId);
  materials_.Set(carried.itemId, material ? float(material->itemWeight * carried.currNum) : 0);
  UpdateWeight();
}

void RoleCollectItemBagPanelView::UpdateWeight() {
  HOOK(&RoleCollectItemBagPanelView::UpdateWeight, this);
  float carried = dressings_;
  for (const auto& [id, grams] : materials_) carried += grams;
  for (const RoleCollectItemData& entry : itemDataList) carried += float(entry.Weight());
  Child("Weight").Text(SetCurrWeight(carried));
}

std::string RoleCollectItemBagPanelView::SetCurrWeight(float grams) {
  HOOK_AS("RoleCollectItemBagPanelCtrl.SetCurrWeight", &RoleCollectItemBagPanelView::SetCurrWeight, this, grams);
  currWeight = grams;
  ShowWeightImage(currWeight > 0 && currWeight >= maxWeight ? 1 : ShareOf(currWeight, maxWeight));
  return GetTextString(currWeight, maxWeight);
}

void RoleCollectItemBagPanelView::ShowWeightImage(float share) {
  HOOK_AS("RoleCollectItemBagPanelCtrl.ShowWeightImage", &RoleCollectItemBagPanelView::ShowWeightImage, this, share);
  Child("WeightImage").Style(share >= 1 ? "MonsterBar" : "AmberBar").Fill(share);
}

std::string RoleCollectItemBagPanelView::GetTextString(float grams, float limit) {
  HOOK_AS("RoleCollectItemBagPanelCtrl.GetTextString", &RoleCollectItemBagPanelView::GetTextString, this, grams, limit);
  SendMsgEasy(PvP_RoleEquibInfoPanel::SetWeight, grams, limit);
  return items::LoadText(grams, limit, float(defaultWeight));
}

// SetItemData keeps the chosen item chosen, wherever it moves in the list, and the keypad follows its count.
void RoleCollectItemBagPanelView::SetItemData(const PvP_RoleCollectItemBagPanelView_ItemData& stack) {
  HOOK(&RoleCollectItemBagPanelView::SetItemData, this, stack);
  const RoleCollectItemData changed = RoleCollectItemData::Of(stack.itemType, stack.itemId, stack.itemNum);
  if (stack.itemType == ItemType::Material_Battle) return WeighMaterial({stack.itemId, stack.itemNum});
  if (!changed.itemdata) return;
  const std::shared_ptr<Item_Fix> chosen = currInt >= 0 ? itemDataList[size_t(currInt)].itemdata : nullptr;
  UpdateListData(changed);
  currInt = -1;
  if (!IsVisible()) return;
  Sort(byQuality_);
  const auto kept = std::ranges::find(itemDataList, chosen, &RoleCollectItemData::itemdata);
  if (kept == itemDataList.end()) CloseKeypad();
  SetWhichShow(kept == itemDataList.end() ? 0 : int(kept - itemDataList.begin()));
}

void RoleCollectItemBagPanelView::UpdateListData(const RoleCollectItemData& entry) {
  HOOK_AS("RoleCollectItemBagPanelCtrl.UpdateListData", &RoleCollectItemBagPanelView::UpdateListData, this, entry);
  std::erase_if(itemDataList, [&](const RoleCollectItemData& listed) { return listed.itemdata == entry.itemdata; });
  if (entry.num >= 1) itemDataList.push_back(entry);
  UpdateWeight();
}

void RoleCollectItemBagPanelView::Sort(bool byQuality) {
  byQuality_ = byQuality;
  const auto compare = byQuality ? RoleCollectItemBagPanelSort : RoleCollectItemBagPanel_WeightSort;
  std::ranges::stable_sort(itemDataList, [compare](const auto& x, const auto& y) { return compare(x, y) < 0; });
}

void RoleCollectItemBagPanelView::ShowListData() {
  HOOK_AS("RoleCollectItemBagPanelCtrl.ShowListData", &RoleCollectItemBagPanelView::ShowListData, this);
  Sort(true);
  SetWhichShow(0);
}

void RoleCollectItemBagPanelView::WeightSortCallBack() {
  HOOK_AS("RoleCollectItemBagPanelCtrl.WeightSortCallBack", &RoleCollectItemBagPanelView::WeightSortCallBack, this);
  Sort(false);
  SetWhichShow(0);
}

void RoleCollectItemBagPanelView::SetClickWhich(int index) {
  HOOK(&RoleCollectItemBagPanelView::SetClickWhich, this, index);
  if (index != -1) clickWhich = index;
  if (clickWhich >= 0) SetWhichShow(clickWhich);
}

void RoleCollectItemBagPanelView::SetWhichShow(int index) {
  HOOK_AS("RoleCollectItemBagPanelCtrl.SetWhichShow", &RoleCollectItemBagPanelView::SetWhichShow, this, index);
  currInt = index >= 0 && index < int(itemDataList.size()) ? index : -1;
  UpdateItemGrid();
  auto& grid = Child("ItemGird").As<RoleCollectItemBagPanel_GridComponent>();
  Child("DropItemBtn_Enable").Enable(currInt >= 0);
  if (currInt < 0) return grid.CleanData();
  const RoleCollectItemData& chosen = itemDataList[size_t(currInt)];
  grid.SetRoleCollectItemBagData(chosen.itemdata.get(), chosen.num, currInt);
  isShowCalculatePanel = UIWindows::IsVisible(WindowID::RoleCalculatePanel);
  if (isShowCalculatePanel)
    SendMsgEasy(PVP_RoleCalculatePanel::SetItem,
                CalculateData{chosen.itemdata->itemID, chosen.itemdata->itemType, chosen.num});
}

void RoleCollectItemBagPanelView::UpdateItemGrid() {
  HOOK(&RoleCollectItemBagPanelView::UpdateItemGrid, this);
  Child("Item_c").Repeat(itemDataList, [this](kit::Node slot, const RoleCollectItemData& entry) {
    const int place = int(&entry - itemDataList.data());
    slot.As<kit::ItemSlot>().Show(entry.Stack());
    slot.Tip({}).Select(place == currInt).OnClick([this, place] { SetWhichShow(place); });
  });
}

void RoleCollectItemBagPanelView::DropPanelShow() {
  HOOK(&RoleCollectItemBagPanelView::DropPanelShow, this);
  if (currInt < 0) return;
  SendMsgEasy(PVP_RoleCalculatePanel::Show);
  SetWhichShow(currInt);
}

void RoleCollectItemBagPanelView::CloseKeypad() {
  isShowCalculatePanel = false;
  SendMsgEasy(PVP_RoleCalculatePanel::Hide);
}

void RoleCollectItemBagPanelView::CleanSign() {
  HOOK(&RoleCollectItemBagPanelView::CleanSign, this);
  CloseKeypad();
  SetWhichShow(-1);
}

TYPES(RoleCollectItemBagPanelView);

}  // namespace game
