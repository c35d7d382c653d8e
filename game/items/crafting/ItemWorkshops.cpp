// Workshop, kitchen and laboratory: the windows in which the player orders a count of each product.
#include "engine/ui/controls/Toggle.h"
#include "game/base/construction/Construct_Model.h"
#include "game/base/construction/OpenPlan.h"
#include "game/data/tables/StaticData.h"
#include "game/data/tables/rows/Recipes.h"
#include "game/framework/ui/kit/Kit.h"
#include "game/items/crafting/CraftingView.h"
#include "game/net/requests/FacilityRequests.h"
#include "game/net/requests/ItemRequests.h"

namespace game {
namespace {

constexpr TxT kMakeThem{13014};

}  // namespace

struct BuildMakeComponentCtrl : CraftingCtrl {
  FIELDS(BuildMakeComponentCtrl)
  explicit BuildMakeComponentCtrl(CraftingView& owner) : CraftingCtrl(owner, BuildType::CraftsmanTable) {}

  std::vector<ItemInfo> ListProducts() override {
    ListRows("SetMakeItem", ItemsOf(ItemType::Components));
    // Worked out once for the whole list, then compared with each row.
    const std::vector<ItemInfo> lacking = WhatThePlanLacks();
    for (const Ref<ProductRow>& row : rows_) MarkForThePlan(row, ItemType::Components, row->m_itemId, lacking);
    return ChipsOf(Item_15DetauledType::Other);
  }

  // The request is filled when Order is called, so later changes of the choice do not alter the
  // returned action. m_buildInfo must be set by then.
  Action<> Order() const override { return OrderOfItems<Produce>(); }
};

struct BuildMakeComponentView : CraftingView {
  FIELDS(BuildMakeComponentView)

  void OnCreated() override {
    using Group = BuildMakeComponentPanel;
    Serve(std::make_shared<BuildMakeComponentCtrl>(*this), TxT::buildWork_MakeComponent, kMakeThem,
          "MakeCompontHeroItem");
    ListenToWindow(Group::Show, Group::CleanAll);
    ListenToRows(Group::AddItemInfo, Group::SubItemInfo);
    // TakePlan is protected in CraftingView, so C++ lets this class form the pointer only through
    // its own name.
    On<&BuildMakeComponentView::TakePlan>(Group::BuildItemList);
  }
};

struct BuildMakeFoodCtrl : CraftingCtrl {
  FIELDS(BuildMakeFoodCtrl)
  explicit BuildMakeFoodCtrl(CraftingView& owner) : CraftingCtrl(owner, BuildType::Cook) {}

  // The materials are all that a farm plot grows, and whatever else the dishes take.
  std::vector<ItemInfo> ListProducts() override {
    // Dishes above the building's level are left out: at level 2, a dish that needs level 3 is not
    // listed. Without a building Level() is 0.
    const auto dishes = ItemsOf(ItemType::CookFood, [this](const Item_Fix& dish) {
      return static_cast<const Item_20CoFoFix&>(dish).needLevel <= Level();
    });
    ListRows("MakeFoodItem", dishes);
    std::vector<ItemInfo> materials = ItemsOf(ItemType::OriginalMatOfFood, [](const Item_Fix& ingredient) {
      return static_cast<const Item_19OrMaFoFix&>(ingredient).isVisible;
    });
    // An ingredient can get into the list more than once, as a visible one and again for each dish
    // that takes it.
    for (const ItemInfo& dish : dishes)
      for (const ItemInfo& material : items::RecipeOf(*Stock::RowOf(dish))) materials.push_back(material);
    return materials;
  }

  Action<> Order() const override { return OrderOfItems<CookRequest>(); }
};

struct BuildMakeFoodView : CraftingView {
  FIELDS(BuildMakeFoodView)

  void OnCreated() override {
    using Group = BuildMakeFoodPanel;
    Serve(std::make_shared<BuildMakeFoodCtrl>(*this), TxT::buildWork_makeFood, TxT::buildWork_makeFood,
          "MakeFoodHeroItem");
    ListenToWindow(Group::Show, Group::CleanAll);
    ListenToRows(Group::AddItemInfo, Group::SubItemInfo);
    On<&BuildMakeFoodView::ShowWater>(Group::ShowWeaponFatoryItem);
  }

 private:
  // A script that has chosen an arm in another window posts this to have the water for the dishes updated.
  void ShowWater(const std::shared_ptr<WeaponFactoryFixedData>&) { m_ctrl->SetFinishTime(); }
};

// BuildMakeDrugCtrl has a tab for each level of pill.
struct BuildMakeDrugCtrl : CraftingCtrl {
  // The tab in use. ListProducts reads it, so it must be set before the list is filled.
  int level = 1;
  FIELDS(BuildMakeDrugCtrl, level)
  explicit BuildMakeDrugCtrl(CraftingView& owner) : CraftingCtrl(owner, BuildType::BiochemicalTable) {}

  Sub_ItemProduct& Pills() const { return Window()["ProductPart_c"].As<Sub_ItemProduct>(); }

  // Takes the full count from the pill list rather than the change that the signal reports, so the
  // order follows the list even if a signal is repeated. A count of 0 takes the pill out of the
  // order.
  void TakeCountOf(int pillID) {
    const int count = Pills().productItems.Get(pillID);
    count > 0 ? AddItem({ItemType::DIYPill, pillID, count}) : RemoveItem(pillID);
  }

  // The materials are those of the current tab's pills.
  std::vector<ItemInfo> ListProducts() override {
    std::vector<ItemInfo> materials;
    Pills().ClearItems();
    for (const ItemInfo& item : ItemsOf(ItemType::DIYPill)) {
      const auto pill = StaticData::Current().AllStaticFix<Item_22DIYPiFix>().Get(item.itemID);
      // The level must match exactly: tab 3 lists the pills of level 3 and not those of level 2.
      if (pill->NeedBioLevel != level || pill->CanBeMade != 1) continue;
      Pills().RegistItem(pill->itemID, pill);
      for (const ItemInfo& material : items::RecipeOf(*pill)) materials.push_back(material);
    }
    Pills().ShowItems();
    // The refill below goes through InitMakeItem, which reports each count as if the player had
    // chosen it. The product in hand is therefore kept aside first.
    const int inHand = inHand_;
    for (ProductRow* row : Pills().Owner().GetAllBelow<ProductRow>())
      if (const int count = m_setTaskItemDict.Get(row->m_itemId).itemCount)
        row->InitMakeItem(row->m_itemType, row->m_itemId, count);
    inHand_ = inHand;  // filling the rows has changed inHand_
    AdoptRows();
    // Merging gives each material a single entry. The counts are then cleared because this list
    // only says which materials to show; the amounts come from Changes.
    materials = Stock::Merged(materials);
    for (ItemInfo& material : materials) material.itemCount = 0;
    return materials;
  }

  // Multiplies each recipe by the number of pills ordered and adds up equal materials. Two pills
  // with 3 of a material each and one pill with 4 of it need 10. The hero's saving is applied
  // last, to these sums and not to each recipe. It goes by the whole order, not by the rows of the
  // current tab.
  std::vector<ItemInfo> Changes() const override {
    std::vector<ItemInfo> needs;
    for (const auto& [id, pill] : m_setTaskItemDict) {
      for (const ItemInfo& material : items::RecipeOf(*Stock::RowOf(pill)))
        needs.push_back({material.itemType, material.itemID, material.itemCount * pill.itemCount});
    }
    return UsedUp(Stock::Merged(needs));
  }

  Action<> Order() const override { return OrderOfItems<ProduceDrug>(); }
};

// Unlike the other two windows, this one does not call ListenToWindow: it finds its building
// itself in Show. Ctrl() may cast without a check because OnCreated always serves a
// BuildMakeDrugCtrl.
struct BuildMakeDrugView : CraftingView {
  static constexpr int kLevels = 5;
  FIELDS(BuildMakeDrugView)

  BuildMakeDrugCtrl& Ctrl() const { return static_cast<BuildMakeDrugCtrl&>(*m_ctrl); }
  kit::Node Tab(int level) const { return kit::Node(this)[fmt::format("Lv{}", level)]; }

  void OnCreated() override {
    Serve(std::make_shared<BuildMakeDrugCtrl>(*this), TxT::buildWork_MakePill, kMakeThem, "MakeDrugHeroItem");
  }
  void Initial() override;
  void Show() override;
  void FillAnew() override;
  void ShowTabs();
};

void BuildMakeDrugView::Initial() {
  HOOK_OVER(&BuildMakeDrugView::Initial, CraftingView::Initial, this);
  CraftingView::Initial();
  // Only the pill's id is used, since TakeCountOf looks up the count itself.
  Ctrl().Pills().OnProductChanged.Add({this, [this](int pillID, int) { Ctrl().TakeCountOf(pillID); }});
  for (int level = 1; level <= kLevels; ++level) {
    const auto choose = [this, level](bool on) {
      // A tab that goes off is ignored. The new level is stored before CancelCallBack runs, and
      // switching on the tab already in use cancels nothing.
      if (on && std::exchange(Ctrl().level, level) != level) Ctrl().CancelCallBack();
    };
    Tab(level).Text(TxT::build_Enter_Lv, level).As<ui::Toggle>().changed.Add({this, choose});
  }
}

void BuildMakeDrugView::Show() {
  HOOK_OVER(&BuildMakeDrugView::Show, CraftingView::Show, this);
  CraftingView::Show();
  // Set before the toggle is switched on, so that its callback finds the level unchanged and does
  // not cancel an order before InitData has run.
  Ctrl().level = 1;
  Tab(1).As<ui::Toggle>().SetOn(true);
  Ctrl().InitData(BuildFunc::Make, Construct_Model::Current().InteractTarget);
  Ctrl().InitView();
  // Comes after InitData, because the locks depend on the building's level.
  ShowTabs();
}

void BuildMakeDrugView::FillAnew() {
  HOOK_OVER(&BuildMakeDrugView::FillAnew, CraftingView::FillAnew, this);
  CraftingView::FillAnew();
  ShowTabs();
}

void BuildMakeDrugView::ShowTabs() {
  for (int level = 1; level <= kLevels; ++level) {
    // A building of level 3 opens tabs 1 to 3 and shows the locks on 4 and 5. Without a building
    // all tabs are locked.
    const bool open = Ctrl().m_buildInfo && Ctrl().m_buildInfo->BuildingLv() >= level;
    Tab(level).Enable(open)[fmt::format("Lock{}", level)].Show(!open);
  }
}

TYPES(BuildMakeComponentView, BuildMakeFoodView, BuildMakeDrugView);
LIVES(InTheMotel, MakeComponentPanel, MakeFoodPanel, MakeDrugPanel);

}  // namespace game
