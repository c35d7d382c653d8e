// BuildResolveRubbishView is the crusher's window. Its list of materials shows what the order yields. A click on a
// material sorts the rubbish by how much of that material it gives.
#include "game/base/construction/OpenPlan.h"
#include "game/data/depot/Stock.h"
#include "game/data/tables/ConfigExtensions.h"
#include "game/items/crafting/CraftingView.h"
#include "game/net/requests/ItemRequests.h"

namespace game {

class BuildResolveRubbishCtrl : public CraftingCtrl {
 public:
  static constexpr int kUsualOrder = -1;

  int overdraftNum = ConfigExtensions::Value<int>(Config::DeComposeSelectMax);  // the most kinds in one order
  bool isOver = false;
  FIELDS(BuildResolveRubbishCtrl, overdraftNum, isOver)

  explicit BuildResolveRubbishCtrl(CraftingView& owner) : CraftingCtrl(owner, BuildType::CrushMachine) {
    HOOK_NEW(owner);
    constexpr int kUsualLimit = 40;
    if (overdraftNum < 1) overdraftNum = kUsualLimit;
  }

  // ShowReolveRubbishItem sorts the rubbish: the kind that gives most of the material `chipID` comes first.
  void ShowReolveRubbishItem(int chipID);
  void ShowOverdraft();
  void FillAnew() override;
  void DeleteData() override;

 private:
  std::vector<ItemInfo> ListProducts() override;
  void ChoiceChanged() override;
  bool HasChoice() const override { return CraftingCtrl::HasChoice() || sortedBy_ != kUsualOrder; }
  Action<> Order() const override { return OrderOfItems<DeCompose>(); }
  std::vector<ItemInfo> Changes() const override {
    return BuildingCheck::Instance().GetNeedMeterial(BuildType::CrushMachine, m_setTaskItemDict).Values();
  }
  // The list of materials shows what the order yields, but the price of the order is the rubbish.
  std::vector<ItemInfo> Price() const override {
    std::vector<ItemInfo> price = CraftingCtrl::Price();
    for (const ItemInfo& rubbish : m_setTaskItemDict.Values()) price.push_back(rubbish);
    return price;
  }

  int sortedBy_ = kUsualOrder;
};

struct BuildResolveRubbishView : CraftingView {
  FIELDS(BuildResolveRubbishView)

  PanelTables Tables() override {
    constexpr TxT kNoRubbish{13004}, kWhatComesOut{13005};
    PanelTables tables = CraftingView::Tables();
    tables.captions.insert(tables.captions.end(),
                           {{"noData", kNoRubbish}, {"txt_MaterialNeed_Language", kWhatComesOut}});
    return tables;
  }

  void OnCreated() override {
    using Group = BuildResolveRubbishPanel;
    constexpr TxT kCrushThem{13019};
    Serve(std::make_shared<BuildResolveRubbishCtrl>(*this), TxT::buildWork_ResolveRubbish, kCrushThem,
          "ResolveHeroItem");
    ListenToWindow(Group::Show, Group::CleanAll);
    ListenToRows(Group::AddItemInfo, Group::SubItemInfo);
    On<&BuildResolveRubbishView::TakePlan>(Group::BuildItemList);
  }
};

std::vector<ItemInfo> BuildResolveRubbishCtrl::ListProducts() {
  ShowReolveRubbishItem(kUsualOrder);
  ListRows("ResolveRubbishItem", ItemsOf(ItemType::Material_Rubbish, [](const Item_Fix& rubbish) {
             return Stock::Spendable(rubbish.itemType, rubbish.itemID) > 0;
           }));
  Window()["noData"].Show(rows_.empty());
  return ChipsOf(Item_15DetauledType::Other);
}

void BuildResolveRubbishCtrl::ChoiceChanged() {
  CraftingCtrl::ChoiceChanged();
  ShowOverdraft();
  const std::vector<ItemInfo> lacking = WhatThePlanLacks();
  for (const Ref<MaterialRow>& chip : Materials().Rows()) {
    const kit::Node row(chip);
    MarkForThePlan(row, ItemType::Material_Chip, chip->id, lacking);
    row.Select(chip->id == sortedBy_).OnClick([this, id = chip->id] {
      ShowReolveRubbishItem(id);
      ChoiceChanged();
    });
  }
}

void BuildResolveRubbishCtrl::FillAnew() {
  HOOK_OVER(&BuildResolveRubbishCtrl::FillAnew, CraftingCtrl::FillAnew, this);
  const int sortedBy = sortedBy_;
  CraftingCtrl::FillAnew();
  if (sortedBy == kUsualOrder) return;
  ShowReolveRubbishItem(sortedBy);
  ChoiceChanged();
}

void BuildResolveRubbishCtrl::DeleteData() {
  HOOK_OVER(&BuildResolveRubbishCtrl::DeleteData, CraftingCtrl::DeleteData, this);
  CraftingCtrl::DeleteData();
  sortedBy_ = kUsualOrder;
}

// `rows_` keeps the usual order, which also decides between equal rows.
void BuildResolveRubbishCtrl::ShowReolveRubbishItem(int chipID) {
  HOOK(&BuildResolveRubbishCtrl::ShowReolveRubbishItem, this, chipID);
  sortedBy_ = chipID;
  const auto yield = [chipID](const Ref<ProductRow>& row) {
    int pieces = 0;
    for (const ItemInfo& chip : items::RecipeOf(*Stock::RowOf({row->m_itemType, row->m_itemId})))
      pieces += chip.itemID == chipID ? chip.itemCount : 0;
    return pieces;
  };
  std::vector<Ref<ProductRow>> sorted = rows_;
  std::ranges::stable_sort(sorted, std::greater(), yield);
  int place = 1;  // place 0 is the pattern's
  for (const Ref<ProductRow>& row : sorted) row->Owner().SetSiblingIndex(place++);
}

void BuildResolveRubbishCtrl::ShowOverdraft() {
  HOOK(&BuildResolveRubbishCtrl::ShowOverdraft, this);
  isOver = int(m_setTaskItemDict.Size()) >= overdraftNum;
  for (const Ref<ProductRow>& row : rows_) row->Lock(isOver && !m_setTaskItemDict.Contains(row->m_itemId));
}

TYPES(BuildResolveRubbishView);
LIVES(InTheMotel, ResolveRubbishPanel);

}  // namespace game
