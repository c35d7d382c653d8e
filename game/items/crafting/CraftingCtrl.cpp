// CraftingCtrl keeps what the player has chosen in a workshop's window, shows its price, and orders it.
#include "game/audio/AudioController.h"
#include "game/base/construction/BuildingCare.h"
#include "game/base/heroes/NpcMgr.h"
#include "game/base/work/HeroFacts.h"
#include "game/data/depot/Stock.h"
#include "game/data/rules/BuildingRules.h"
#include "game/data/rules/Production.h"
#include "game/data/tables/StaticData.h"
#include "game/items/crafting/CraftingView.h"
#include "game/items/warehouse/WarehouseView.h"

namespace game {

kit::Node CraftingCtrl::Window() const {
  return &view;
}

void CraftingCtrl::InitData(BuildFunc action, const std::shared_ptr<BuildingNet>& building) {
  HOOK(&CraftingCtrl::InitData, this, action, building);
  DeleteData();
  m_buildFunc = action;
  m_buildInfo = building;
  BindTo(view, building);
}

void CraftingCtrl::DeleteData() {
  HOOK(&CraftingCtrl::DeleteData, this);
  m_setTaskItemDict.Clear();
  inHand_ = 0;
}

void CraftingCtrl::InitView() {
  HOOK(&CraftingCtrl::InitView, this);
  FillAnew();
  items::ScrollToTop(Window()["Products"]);
}

void CraftingCtrl::FillAnew() {
  HOOK(&CraftingCtrl::FillAnew, this);
  Window()["txt_Level"].Text(TxT::build_Enter_Lv, Level());
  shelf_ = ListProducts();
  for (const int chosen : m_setTaskItemDict.Keys()) {
    const auto isIt = [chosen](const Ref<ProductRow>& row) { return row->m_itemId == chosen; };
    // A chosen product may be gone from the list, for example when no more of it is left to crush.
    if (std::ranges::none_of(rows_, isIt)) m_setTaskItemDict.Remove(chosen);
  }
  ChoiceChanged();
}

void CraftingCtrl::MarkForThePlan(kit::Node row, ItemType type, int itemID,
                                  const std::vector<ItemInfo>& lacking) const {
  const bool isShort = std::ranges::any_of(
      lacking, [=](const ItemInfo& item) { return item.itemType == type && item.itemID == itemID; });
  row["BuildListTip"]
      .Show(std::ranges::count(buildItemList, itemID) > 0)
      .Tint(isShort ? kit::Ink::Amber : kit::Ink::Good);
}

std::vector<ItemInfo> CraftingCtrl::ItemsOf(ItemType kind, const std::function<bool(const Item_Fix&)>& test) {
  std::vector<ItemInfo> passed;
  for (const auto& [id, row] : *StaticData::Current().GetItemFixData().Find(kind)) {
    if (!test || test(*row)) passed.push_back({kind, id, 0});
  }
  return passed;
}

std::vector<ItemInfo> CraftingCtrl::ChipsOf(Item_15DetauledType use) {
  return ItemsOf(ItemType::Material_Chip, [use](const Item_Fix& chip) { return chip.detailedType == int(use); });
}

void CraftingCtrl::ListRows(const char* pattern, const std::vector<ItemInfo>& products) {
  const int inHand = inHand_;
  Window()[pattern].Repeat(products, [chosen = m_setTaskItemDict](kit::Node row, const ItemInfo& product) {
    const auto [type, id, count] = product;
    row.As<ProductRow>().InitMakeItem(type, id, chosen.Get(id).itemCount);
  });
  inHand_ = inHand;  // filling the rows has changed inHand_
  AdoptRows();
}

void CraftingCtrl::AdoptRows() {
  rows_.clear();
  for (ProductRow* row : Window()["Products"].Get()->GetAllBelow<ProductRow>()) {
    rows_.push_back(row);
    row->canPay = [this](const ItemInfo& product) { return CanPayWith(product); };
    kit::Node(row).OnClick([this, row] { Present(Stock::RowOf({row->m_itemType, row->m_itemId})); });
  }
  auto shown = std::ranges::find(rows_, inHand_, [](const Ref<ProductRow>& row) { return row->m_itemId; });
  if (shown == rows_.end()) shown = rows_.begin();
  Present(rows_.empty() ? nullptr : Stock::RowOf({(*shown)->m_itemType, (*shown)->m_itemId}));
}

void CraftingCtrl::Present(const Item_Fix* item) {
  inHand_ = item ? item->itemID : 0;
  const kit::Node inHand = Window()["InHand"];
  std::string words = item ? Format(item->Desc) : "";
  if (const PillEffectText effect = item ? PillEffectText::Of(*item) : PillEffectText(); !effect.description.empty())
    words += "\n" + kit::Inked(Format(effect.description, effect.abilityNum), kit::Ink::Good);
  inHand["Picture"].Show(item).Icon(item ? item->atlasName : "", item ? item->iconName : "");
  inHand["txt_Product"].Text(item ? item->itemName : "");
  inHand["txt_Desc"].Text(words);
  inHand.Find("About_n").Show(!words.empty());
  for (const Ref<ProductRow>& row : rows_) kit::Node(row).Select(item && row->m_itemId == item->itemID);
}

void CraftingCtrl::AddItem(const ItemInfo& item) {
  HOOK(&CraftingCtrl::AddItem, this, item);
  m_setTaskItemDict.Set(item.itemID, item);
  Present(Stock::RowOf(item));
  ChoiceChanged();
}

void CraftingCtrl::RemoveItem(int itemID) {
  HOOK(&CraftingCtrl::RemoveItem, this, itemID);
  if (m_setTaskItemDict.Remove(itemID)) ChoiceChanged();
}

void CraftingCtrl::saveMakeItem(const ChosenItems& chosen) {
  HOOK(&CraftingCtrl::saveMakeItem, this, chosen);
  m_setTaskItemDict = chosen;
  ChoiceChanged();
}

void CraftingCtrl::ChoiceChanged() {
  SetMaterialNum();
  CheckWorkBtnState();
}

std::vector<ItemInfo> CraftingCtrl::Changes() const {
  return UsedUp(BuildingCheck::Instance().GetNeedMeterial(workshop_, m_setTaskItemDict).Values());
}

EmblemType CraftingCtrl::Craft() const {
  return rules::CraftOf(workshop_);
}

std::vector<ItemInfo> CraftingCtrl::UsedUp(std::vector<ItemInfo> needs) const {
  needs = rules::UsedUp(std::move(needs), heroes::SavedBy(Craft()));
  for (ItemInfo& need : needs) need.itemCount = -need.itemCount;
  return needs;
}

void CraftingCtrl::SetMaterialNum() {
  HOOK(&CraftingCtrl::SetMaterialNum, this);
  Sub_ItemConsume& list = Materials();
  const std::vector<ItemInfo> changes = Changes();
  list.ClearItems();
  for (const ItemInfo& material : shelf_) list.RegistItem(material.itemType, material.itemID, 0);
  for (const ItemInfo& change : changes) list.RegistItem(change.itemType, change.itemID, change.itemCount);
  list.ShowItems();
  materialEnough = list.IsEnough && !changes.empty();
}

int CraftingCtrl::Water() const {
  return BuildHelper::GetWaterConsume(m_buildFunc, *m_buildInfo, m_setTaskItemDict);
}

std::vector<ItemInfo> CraftingCtrl::Price() const {
  std::vector<ItemInfo> price{Stock::Of(IdentityValueType::Water, Water())};
  for (const auto& [type, id, change] : Changes())
    if (change < 0) price.push_back({type, id, -change});
  return price;
}

bool CraftingCtrl::CanPayWith(const ItemInfo& product) {
  const ChosenItems chosen = m_setTaskItemDict;
  m_setTaskItemDict.Set(product.itemID, product);
  const bool canPay = !m_buildInfo || Stock::CanPay(Price());
  m_setTaskItemDict = chosen;
  return canPay;
}

void CraftingCtrl::SetFinishTime() {
  HOOK(&CraftingCtrl::SetFinishTime, this);
  if (m_buildInfo) cost_enough = Cost().ShowWater(Water());
}

void CraftingCtrl::SetTaskExpectPanel() {
  HOOK(&CraftingCtrl::SetTaskExpectPanel, this);
  Cost().ResetCosts();
}

void CraftingCtrl::CheckWorkBtnState() {
  HOOK(&CraftingCtrl::CheckWorkBtnState, this);
  SetFinishTime();
  Window()["WorkBtn"].Enable(m_buildInfo && materialEnough && cost_enough && view.selectHero != 0);
  Window()["CancelBtn"].Enable(HasChoice());
}

// The order is made before the window closes, because closing the window clears the choice.
void CraftingCtrl::WorkBtnCallBack() {
  HOOK(&CraftingCtrl::WorkBtnCallBack, this);
  if (!m_buildInfo) return;
  const int hero = view.selectHero;
  const Action<> send = Order();
  const std::vector<ItemInfo> price = Price();
  view.CloseWindow();
  NpcMgr::Order(NpcAiState::WorkMake, hero, *m_buildInfo, [send, goods = Stock::SetAside(price)] {
    AudioController::Instance().SoundPlay("Sound/pick_up");
    send();
  });
}

void CraftingCtrl::CancelCallBack() {
  HOOK(&CraftingCtrl::CancelCallBack, this);
  DeleteData();
  InitView();
}

}  // namespace game
