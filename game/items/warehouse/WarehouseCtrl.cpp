// The warehouse's items, and what its lists of items and arms have in common.
#include "game/data/Model.h"
#include "game/data/tables/StaticData.h"
#include "game/data/tables/rows/Items.h"
#include "game/framework/ui/kit/ItemLook.h"
#include "game/framework/ui/kit/Kit.h"
#include "game/items/warehouse/WarehouseView.h"
#include "game/net/RequestLock.h"
#include "game/net/requests/ItemRequests.h"

namespace game {
namespace {

struct Shelf {
  TxT name{};
  ItemType kinds[4]{};  // the first one names the shelf
};

constexpr Shelf kShelves[] = {
    {TxT::item_rubbish, {ItemType::Material_Rubbish}},
    {TxT::item_material,
     {ItemType::Material_Chip, ItemType::RawMaterial, ItemType::OriginalMatOfFood, ItemType::OringinalMatOfPill}},
    {TxT::item_component, {ItemType::Components}},
    {TxT::item_drug, {ItemType::DIYPill, ItemType::Pills}},
    {TxT::item_other, {ItemType::Other}},
    {TxT::item_foodMaterial, {ItemType::OriginalMatOfFood}},
    {TxT::item_drugMaterial, {ItemType::OringinalMatOfPill}}};

Shelf ShelfOf(ItemType kind) {
  for (const Shelf& shelf : kShelves) {
    if (shelf.kinds[0] == kind) return shelf;
  }
  return {TxT{}, {kind}};
}

// StandsOn is true if the kind of item belongs on the chosen shelf. Kinds without a shelf of their own, like seeds,
// cores and books, are on the shelf of ItemType::Other.
bool StandsOn(const Shelf& chosen, ItemType kind) {
  const auto holds = [kind](const Shelf& shelf) { return std::ranges::count(shelf.kinds, kind) > 0; };
  return holds(chosen) || (chosen.kinds[0] == ItemType::Other && std::ranges::none_of(kShelves, holds));
}

bool IsPill(const Item_Fix& item) {
  return item.itemType == ItemType::Pills || item.itemType == ItemType::DIYPill;
}

bool IsTakenAtHome(const Item_Fix& item) {
  const int effect = PillEffectText::Of(item).type;
  return effect == 1 || effect == 2 || effect == 5;
}

WarehouseCtrl::Detail DetailOfPill(const Item_Fix& pill) {
  const PillEffectText effect = PillEffectText::Of(pill);
  WarehouseCtrl::Detail detail{
      .headline = items::ColouredName(pill),
      .facts = {{TxTExtensions::txt(TxT::drug_treatEffect), ""},
                {TxTExtensions::txt(TxT::drug_drugType), effect.name},
                {TxTExtensions::txt(TxT::drug_drugEffect), Format(effect.description, effect.abilityNum)}},
      .appendixTitle = TxTExtensions::txt(TxT::drug_drugDes)};
  constexpr TxT kAnIngredientHere{13027};
  if (pill.itemType == ItemType::Pills) detail.description = TxTExtensions::txt(kAnIngredientHere);
  const auto* homeMade = dynamic_cast<const Item_22DIYPiFix*>(&pill);
  if (homeMade && homeMade->CanBeMade == 1)
    detail.appendixItems = items::RecipeOf(pill);
  else
    detail.appendixText = TxTExtensions::txt(TxT::drug_canntMake);
  return detail;
}

WarehouseCtrl::Detail DetailOfItem(const Item_Fix& item) {
  if (IsPill(item)) return DetailOfPill(item);
  WarehouseCtrl::Detail detail{.headline = items::ColouredName(item), .description = Format(item.Desc)};
  const bool isRubbish = item.itemType == ItemType::Material_Rubbish;
  if (isRubbish || item.itemType == ItemType::Components) {
    detail.appendixTitle = TxTExtensions::txt(isRubbish ? TxT::item_resolveOutput : TxT::item_compoundNeed);
    detail.appendixItems = items::RecipeOf(item);
  }
  return detail;
}

}  // namespace

PillEffectText PillEffectText::Of(const Item_Fix& pill) {
  int id = 0;
  if (const auto* plain = dynamic_cast<const Item_1PiFix*>(&pill)) id = plain->EffectID;
  if (const auto* homeMade = dynamic_cast<const Item_22DIYPiFix*>(&pill)) id = homeMade->EffectID;
  if (const auto* row = StaticData::Current().StaticFix<ItemEffectFix>(id))
    return {row->EffectType, row->AbilityNum, row->EffectName, row->Description};
  if (const auto* row = StaticData::Current().StaticFix<PillEffectFixedData>(id))
    return {row->EffectType, 0, row->EffectName, row->Description};
  return {};
}

WarehouseCtrl::WarehouseCtrl(WarehouseView& owner) : view(&owner) {}

#define WAREHOUSE_TAB(CallBack, kind)         \
  void WarehouseCtrl::CallBack(bool on) {     \
    HOOK(&WarehouseCtrl::CallBack, this, on); \
    ShowKind(on, ItemType::kind);             \
  }

WAREHOUSE_TAB(RubbishBtnCallBack, Material_Rubbish)
WAREHOUSE_TAB(ChipsBtnCallBack, Material_Chip)
WAREHOUSE_TAB(ComponentsBtnCallBack, Components)
WAREHOUSE_TAB(PhillsBtnCallBack, DIYPill)
WAREHOUSE_TAB(FixBuildingCallBack, Other)
WAREHOUSE_TAB(OriginalFoodBtnCallBack, OriginalMatOfFood)
WAREHOUSE_TAB(OriginalMatOfPillCallBack, OringinalMatOfPill)

void WarehouseCtrl::ShowKind(bool on, ItemType kind) {
  if (!on) return;
  currGetType = kind;
  OpenTab(kItems);
}

void WarehouseCtrl::OpenTab(int type) {
  toggleType = type;
  selectItem = {};
  selectEquip = {};
  Refresh();
  items::ScrollToTop(view["ScrollItems"]);
}

// The chosen item or arm stays chosen as long as it is there.
void WarehouseCtrl::Refresh() {
  if (toggleType == kItems) {
    UpdateDepot();
    updateScrollView();
  } else if (toggleType == kArms) {
    UpdateEquipsList();
    UpdateEquips();
  }
}

void WarehouseCtrl::UpdateDepot() {
  HOOK(&WarehouseCtrl::UpdateDepot, this);
  const Shelf shelf = ShelfOf(currGetType);
  depotShowList.clear();
  for (const auto& [kind, counts] : model::Depot().depotItemDic) {
    if (StandsOn(shelf, kind)) std::ranges::copy(StacksOf(kind), std::back_inserter(depotShowList));
  }
  std::ranges::sort(depotShowList, [](const auto& x, const auto& y) { return DepotSort::Compare(x, y) < 0; });
  toggleType = kItems;
  ClearSelection(shelf.name);
}

void WarehouseCtrl::ClearSelection(TxT listName) {
  selectType = kNothing;
  view["TypeName"].Text(listName == TxT{} ? "" : TxTExtensions::txt(listName));
  view["DiscardBtn"].Hide();
  view["ExpendBtn"].Hide();
  SetDetailPart({});
}

void WarehouseCtrl::FillSlots(int count, int chosen, const Action<kit::Node, int>& fill, const Action<int>& choose) {
  const std::vector<kit::Node> slots = view["DepotItem_c"].Copies(count);
  const auto select = [slots, choose](int place) {
    for (int i = 0; i < int(slots.size()); ++i) slots[i].Select(i == place);
    choose(place);
  };
  items::PutUpShelves(view["Shelf_c"], count);
  for (int i = 0; i < count; ++i) fill(slots[i].OnClick([select, i] { select(i); }), i);
  view["txt_Empty"].Show(count == 0);
  view["Picture"].Show(count > 0);
  if (count > 0) select(chosen < count ? chosen : 0);
}

void WarehouseCtrl::updateScrollView() {
  HOOK(&WarehouseCtrl::updateScrollView, this);
  const auto fill = [this](kit::Node slot, int i) {
    const auto& [item, count] = depotShowList[i];
    slot.As<kit::ItemSlot>().Show(ItemInfo{item->itemType, item->itemID, count});
    // A slot has no tooltip, because a click shows the same text beside the list, where a tooltip would cover it.
    slot.Tip({})["count"].Text(count);
    slot["Name_n"].Text(item->itemName);
  };
  const auto isChosen = [this](const DepotDataBase& stack) { return stack.dataBase == selectItem.dataBase; };
  const auto chosen = std::ranges::find_if(depotShowList, isChosen) - depotShowList.begin();
  FillSlots(int(depotShowList.size()), int(chosen), fill, [this](int i) { ShowDetailPanel(depotShowList[i]); });
}

void WarehouseCtrl::ShowDetailPanel(const DepotDataBase& stack) {
  HOOK(&WarehouseCtrl::ShowDetailPanel, this, stack);
  const Item_Fix& item = *stack.dataBase;
  SetDetailPart(DetailOfItem(item));
  if (IsPill(item)) MsgCenter::SendMsgEasy(UIUsePillItem::Show, stack);
  selectItem = stack;
  selectType = kItems;
  view["Picture"].Icon(item);
  view["ExpendBtn"].Show(IsTakenAtHome(item));
  view["DiscardBtn"].Show(item.noDrop == 0);
}

void WarehouseCtrl::SetDetailPart(const Detail& detail) {
  HOOK(&WarehouseCtrl::SetDetailPart, this, detail);
  view["Headline1_c/txt_Name"].Text(detail.headline);
  view["Describe2_c"].Show(!detail.description.empty())["txt_Desc"].Text(detail.description);
  view["Describe3_c"].Show(!detail.facts.empty())["Fact"].Repeat(detail.facts, [](kit::Node line, const auto& fact) {
    const bool isTitle = fact.second.empty();
    line["txt_Title"].Show(isTitle).Text(fact.first);
    line["Key"].Show(!isTitle).Text(fact.first);
    line["Value"].Text(fact.second);
  });
  view["Appendix"].Show(!detail.appendixTitle.empty());
  view["txt_AppendixTitle"].Text(detail.appendixTitle);
  view["txt_AppendixDesc"].Show(!detail.appendixText.empty()).Text(detail.appendixText);
  view["AppendItem_c"].Repeat(detail.appendixItems, [](kit::Node row, const ItemInfo& item) {
    items::ShowIcon(row["icon"], item.itemType, item.itemID);
    row["name"].Text(items::NameOf(item.itemType, item.itemID));
    row["count"].Text(item.itemCount);
  });
}

// The request is made before the player is asked, because a reply of the server may rebuild the list and choose another
// row while the question is open.
void WarehouseCtrl::DiscardSelect() {
  HOOK(&WarehouseCtrl::DiscardSelect, this);
  if (selectType == kItems) {
    constexpr TxT kMeantForWork{13804}, kRestIsForWork_f1{13805}, kAllOfThem_f1{13026};
    const auto& [item, count] = selectItem;
    const int spare = std::min(count, Stock::Spendable(item->itemType, item->itemID));
    if (spare < 1) return kit::Tell(kMeantForWork);
    Warehouse_DEL_Request request;
    request.items = {{int(item->itemType), item->itemID, spare}};
    const std::string question = spare < count ? TxTExtensions::txt_f(kRestIsForWork_f1, spare)
                                 : count > 1   ? TxTExtensions::txt_f(kAllOfThem_f1, count)
                                               : TxTExtensions::txt(TxT::drug_delItem);
    const ItemInfo thrown{item->itemType, item->itemID, spare};
    kit::AskForGood(question, [button = view["DiscardBtn"], request, thrown] {
      RequestLock::Buy(button.Get(), {thrown}, request);
    });
  } else if (selectType == kArms) {
    Equipment_DEL_Request request;
    request.weaponGUIDs = {selectEquip.armGUID};
    kit::AskForGood(TxT::drug_delEquip, [request] { request.Request(); });
  }
}

void WarehouseCtrl::ExpendSelect() {
  HOOK(&WarehouseCtrl::ExpendSelect, this);
  if (selectType == kItems && IsPill(*selectItem.dataBase))
    UIWindows::OpenWindow(WindowID::UsePill, {selectItem.dataBase});
}

}  // namespace game
