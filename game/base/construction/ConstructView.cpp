#include "game/base/construction/ConstructView.h"

#include "game/base/construction/PlanQuestion.h"
#include "game/base/work/BuildCI.h"
#include "game/base/work/BuildingCheck.h"
#include "game/base/work/MeterialItem.h"
#include "game/base/work/Sub_SelectHero.h"
#include "game/data/tables/StaticData.h"
#include "game/data/tables/rows/Buildings.h"
#include "game/data/tables/rows/Items.h"
#include "game/framework/ui/kit/Kit.h"
#include "game/framework/ui/kit/WayBack.h"
#include "game/scene/GameScene.h"

namespace game {
namespace {

// StockChange is a slot of the warehouse, and what the action does to it.
struct StockChange {
  ItemInfo item{};  // a count of 0: no change
  bool isRefund = false;
};

void ShowNeed(kit::Node row, const ItemInfo& item, bool isRefund) {
  const int held = isRefund ? item.itemCount : Stock::Spendable(item.itemType, item.itemID);
  row.As<kit::CostRow>().Show(item, held);
  row["txt_needCount"].Text(Format("X{0}", item.itemCount));
}

void ShowStock(kit::Node slot, const StockChange& change) {
  const auto [type, id, count] = change.item;
  const int held = Stock::Spendable(type, id);
  const bool isShort = !change.isRefund && held < count;
  slot.As<kit::ItemSlot>().Show(ItemInfo{type, id, held});
  slot["txt_ItemCount"].Text(held);
  slot["txt_ItemChange"].Text(count == 0 ? "" : fmt::format("{}{}", change.isRefund ? "+" : "-", count));
  slot["txt_ItemChange"].Tint(isShort ? kit::Ink::Short : kit::Ink::Text);
  if (isShort) MeterialItem::PostShortage();
}

}  // namespace

PanelTables ConstructView::Tables() {
  constexpr TxT kInTheWarehouse{11003};
  return {.captions = {{"txt_WorkTitle", TxT::Construct_TaskCost},
                       {"txt_ConWaterHead", TxT::Construct_WaterCost},
                       {"txt_MakeList", TxT::BaseBuild_buildBtn_makeList},
                       {"txt_StockTitle", kInTheWarehouse},
                       {"txt_Confirm", TxT::panel_confirm},
                       {"txt_Cancel", TxT::panel_cancel},
                       {"txt_CurrHpLanguage", TxT::Construct_CurrHp},
                       {"txt_PercentLanguage", TxT::Construct_HighFixItem},
                       {"txt_PointLanguage", TxT::Construct_FixItem},
                       {"txt_NumLanguage", TxT::Construct_FixedHp},
                       {"txt_Over", TxT::Construct_CostTooMuch}},
          .clicks = {{"BacktrackBtn", Act<&UIPanel::CloseWindow>(this)},
                     {"CancelBtn", [this] { kit::LeaveWindow(*this); }},
                     {"MakeListBtn", Act<&ConstructView::OfferMaterialList>(this)},
                     {"ExcuteBtn", [this] { ctrl->ExecuteBtnCallBack(); }}}};
}

void ConstructView::OnCreated() {
  ctrl = std::make_shared<ConstructCtrl>(*this);
  On<&UIPanel::CloseWindow>(UIBuildInfo::Hide);
  On<&ConstructView::OnItemsChosen>(UIRoleSelect::SaveMakeItem);
  On<&ConstructView::OnNoItemChosen>(UIRoleSelect::SaveMakeItem);
  On<&ConstructView::OnShowTaskExpectPanel>(UIRoleSelect::ShowTaskExpectPanel);
  On<&ConstructView::OnMaterialEnough>(UICommonShuoMing::SetMaterialEnough);
}

void ConstructView::Initial() {
  HOOK_OVER(&ConstructView::Initial, UIPanel::Initial, this);
  UIPanel::Initial();
  sub_select = &kit::Node(this)["RolePart_c"].As<Sub_SelectHero>();
  sub_select->OnSelect.Add({this, [this](int heroId) { selectHero = heroId; }});
}

void ConstructView::Show() {
  HOOK_OVER(&ConstructView::Show, UIPanel::Show, this);
  UIPanel::Show();
  ctrl->ShowWorkSurface();
  sub_select->AutoSelect();
}

void ConstructView::FillAnew() {
  HOOK_OVER(&ConstructView::FillAnew, UIPanel::FillAnew, this);
  ctrl->FillAnew();
  sub_select->FillAnew();
  ctrl->CheckExecuteBtnState();
}

void ConstructView::Hide() {
  HOOK_OVER(&ConstructView::Hide, UIPanel::Hide, this);
  UIPanel::Hide();
  sub_select->SetAllOff();
}

void ConstructView::OnFrame() {
  if (IsVisible()) ctrl->CheckExecuteBtnState();
}

void ConstructView::InitMeterialList(BuildFunc action, const BuildingNet& building) {
  HOOK(&ConstructView::InitMeterialList, this, action, building);
  BuildingCheck& check = BuildingCheck::Instance();
  const auto* type = StaticData::Current().StaticFix<BuildingFix>(building.buildingID);
  const BuildingLvFix* level = BuildCI::LevelOf(building);
  const kit::Node window(this);
  window["OtherMaterial"].Show(action != BuildFunc::Repair);
  window["FixedMaterial"].Show(action == BuildFunc::Repair);
  window["MakeListBtn"].Show(action == BuildFunc::LevelUp && !check.IsLevelUpMeterialEnough(building.buildingLvID));
  buildMakeItemListData.reset();
  if (!type || !level) return;

  if (action == BuildFunc::Repair) return ShowRepairItems();
  if (action == BuildFunc::TakeDown)
    return ShowPrice(check.GetTmpDict(check.GetTakeDownCount(building)).Values(), true, true);
  if (action == BuildFunc::Build) {
    const auto materials = type->BuildMaterials();
    return ShowPrice(Stock::Merged(std::span(materials).first(3)), false, false);
  }
  if (action != BuildFunc::LevelUp) return ShowPrice({}, false, false);
  const std::vector<ItemInfo> price = Stock::Merged(level->LevelUpMaterials());
  buildMakeItemListData = BuildMakeItemListData::Of(BuildMakeItemListType::LevelUp, level->BuildingId, price);
  buildMakeItemListData->buildingGUID = building.buildingGUID;
  ShowPrice(price, false, true);
}

// The stock list shows the materials that the action takes or gives first, and then all other components.
void ConstructView::ShowPrice(const std::vector<ItemInfo>& items, bool isRefund, bool touchesStock) {
  const kit::Node window(this);
  const bool inLesson = IDExtensions::IsTeachMainBuild(GameScene::CurrentGSID());
  window["MaterialNeedItem_c"].Repeat(
      items, [&](kit::Node row, const ItemInfo& need) { ShowNeed(row.Show(!inLesson), need, isRefund); });

  std::vector<StockChange> stock;
  if (touchesStock)
    for (const ItemInfo& item : items) stock.push_back({item, isRefund});
  for (const auto& [id, part] : StaticData::Current().AllStaticFix<Item_17CoFix>()) {
    const auto isIt = [id = id](const StockChange& listed) {
      return listed.item.itemType == ItemType::Components && listed.item.itemID == id;
    };
    if (std::none_of(stock.begin(), stock.end(), isIt)) stock.push_back({{ItemType::Components, id, 0}});
  }
  window["DepotItem_c"].Repeat(stock, ShowStock);
}

void ConstructView::ShowRepairItems() {
  constexpr int kRepairPurposes = 1;  // the thousands of the Purpose of repair items
  std::vector<StockChange> stock;
  for (const auto& [id, item] : StaticData::Current().AllStaticFix<Item_50OtherFixData>())
    if (item->Purpose / 1000 == kRepairPurposes) stock.push_back({{ItemType::Other, id, 0}});
  const kit::Node window(this);
  window["DepotItem_c"].Repeat(stock, ShowStock);
  window["RepairItem_c"].Repeat(stock, [chosen = ctrl->m_makeItemDict](kit::Node row, const StockChange& entry) {
    const auto [type, id, count] = entry.item;
    row.As<ConstructItem>().InitMakeItem(type, id, chosen.Get(id).itemCount);
  });
}

// OfferMaterialList leads on to the plan, which says how to come by what is missing.
void ConstructView::OfferMaterialList() {
  if (!buildMakeItemListData) return;
  AskToPlan(*buildMakeItemListData, [] { UIWindows::OpenWindow(WindowID::BuildItemListPanel); });
}

void ConstructView::OnItemsChosen(const ChosenItems& reported) {
  ctrl->saveMakeItem(reported);
  // Each choice changes how many of the other items can still be used.
  for (ConstructItem* counter : Owner().GetAllBelow<ConstructItem>()) counter->ShowCount();
  ctrl->SetFinishTime();
}

void ConstructView::OnNoItemChosen() {
  ctrl->m_makeItemDict.Clear();
  OnShowTaskExpectPanel();
}

void ConstructView::OnShowTaskExpectPanel() {
  ctrl->SetTaskExpectPanel();
  ctrl->SetFinishTime();
}

void ConstructView::OnMaterialEnough(bool enough) {
  ctrl->m_bMeterialEnough = enough;
}

void ConstructItem::InitMakeItem(ItemType type, int itemID, int count) {
  HOOK(&ConstructItem::InitMakeItem, this, type, itemID, count);
  m_itemType = type;
  m_itemId = itemID;
  m_depotCount = Stock::Spendable(type, itemID);
  m_itemCount = std::min(count, m_depotCount);
  const kit::Node row(this);
  if (const Item_Fix* item = Stock::RowOf({type, itemID})) {
    row["txt_Name"].Text(GetColorString(item->itemQuality, item->itemName));
    row["txt_Desc"].Text(item->Desc);
    row["ItemIcon"].Icon(*item);
  }
  row["txt_totalCount_n"].Text(TxT::Construct_ItemNum);
  row["txt_ItemTotalCount"].Text(m_depotCount);
  CheckCount();
}

void ConstructItem::ShowCount() {
  const auto* window = Owner().GetAbove<ConstructView>();
  const int most = std::min({m_depotCount, m_maxItemCount, window ? window->MostUseful(m_itemId) : m_maxItemCount});
  kit::Node(this)["SetCount"].As<kit::Stepper>().Show(m_itemCount, 0, std::max(most, m_itemCount), [this](int count) {
    m_itemCount = count;
    CheckCount();
  });
}

void ConstructItem::CheckCount() {
  HOOK(&ConstructItem::CheckCount, this);
  ShowCount();
  ChosenItems report;
  report.Add(m_itemId, ItemInfo{m_itemType, m_itemId, m_itemCount});
  MsgCenter::SendMsgEasy(UIRoleSelect::SaveMakeItem, report);
}

std::string ConstructItem::GetColorString(int quality, const std::string& name) {
  HOOK(&ConstructItem::GetColorString, quality, name);
  constexpr const char* kColors[] = {"8A8A8A", "8A8A8A", "DEDED7", "60D795", "BC64E5", "F2DE59"};
  if (quality < 0 || quality >= int(std::size(kColors))) return "";
  return TxTExtensions::txt_f(TxT::buildWork_Color, fmt::format("<color=#{}>", kColors[quality]), name);
}

const bool kConstructExposed = script::Expose<&ConstructItem::m_maxItemCount, &ConstructCtrl::View>();
TYPES(ConstructView, ConstructItem);
LIVE_FIELDS(ConstructView, ctrl, sub_select);
LIVES(InTheMotel, Construct);

}  // namespace game
