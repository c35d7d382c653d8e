// An older window, which only scripts open: it chooses amounts, or one of the weapon works' recipes, and hands the
// choice to the hero picker and the construction window.
#include "engine/ui/controls/Toggle.h"
#include "game/base/work/BuildHelper.h"
#include "game/data/depot/Stock.h"
#include "game/data/tables/StaticData.h"
#include "game/data/tables/rows/Recipes.h"
#include "game/framework/ui/UIPanel.h"
#include "game/items/ItemLook.h"
#include "game/items/crafting/CraftingRows.h"

namespace game {
namespace {

// Gathers the rows of one static table that pass the test, as ItemInfo with the type from the row
// and the id from the table's key. No count is given here, since the callers use the result just
// to say which products get a row.
template <class Row, class Test>
std::vector<ItemInfo> RowsThat(Test passes) {
  std::vector<ItemInfo> listed;
  for (const auto& [id, row] : StaticData::Current().AllStaticFix<Row>()) {
    if (passes(*row)) listed.push_back({row->itemType, id});
  }
  return listed;
}

// Decides by the kind of workshop which table is read and which of its rows count. A kind without
// a case gives an empty list, so the window then opens with no products.
std::vector<ItemInfo> ProductsAt(BuildType workshop) {
  // Takes auto because two tables with different row types share this test.
  const auto isListed = [](const auto& row) { return row.isShowInStuffList == 1; };
  switch (workshop) {
    case BuildType::CraftsmanTable:
      return RowsThat<Item_17CoFix>(isListed);
    case BuildType::MixMachine:
      return RowsThat<Item_16RaMaFix>(isListed);
    case BuildType::CrushMachine:
      // Asks the depot at the moment of the call, so a product whose stock has fallen to 0 is
      // missing the next time the list is built.
      return RowsThat<Item_14RuFix>([](const Item_Fix& row) { return Stock::Count(row.itemType, row.itemID) > 0; });
    case BuildType::Cook:
      return RowsThat<Item_20CoFoFix>([](const Item_20CoFoFix& row) { return row.FoodType == 1; });
    case BuildType::BiochemicalTable:
      return RowsThat<Item_22DIYPiFix>([](const Item_Fix&) { return true; });
    default:
      return {};
  }
}

}  // namespace

// Gives ProductRow this window's own add and remove messages, which come back to AddItem and
// RemoveItem.
struct MakeSetItem : ProductRow {
  MakeSetItem() : ProductRow(UIMakeSetList::AddTaskItem, UIMakeSetList::RemoveTaskItem) {}
  FIELDS(MakeSetItem)
};

class MakeSetListView : public UIPanel {
 public:
  using Recipe = std::shared_ptr<WeaponFactoryFixedData>;

  // Null until a list has been shown; the recipe list then counts the level as 0.
  std::shared_ptr<BuildingNet> m_buildInfo;
  ChosenItems m_setTaskItemDict;  // by item id
  // The recipe picked last. deleteData leaves it alone, so it outlasts hiding and cancelling and
  // is still marked when the recipes are next listed.
  Recipe wfData;
  int EquipType = 1;  // the tab, as a recipe's Type
  FIELDS(MakeSetListView, m_setTaskItemDict, EquipType)

  void InitMakeItemList(const std::shared_ptr<BuildingNet>& building);
  // Works on rows that exist already, so InitMakeItemList has to run before it.
  void InitSelectItem(const ChosenItems& earlier);
  void InitWeaponFactoryItem();
  void AddItem(const ItemInfo& item);
  void AddWeaponItem(const Recipe& recipe);
  void RemoveItem(int itemID);
  void UpdateTaskItem(int itemID, const ItemInfo& item);
  void deleteData();
  void OkBtnCallBack();
  void CancelBtnCallBack();

  PanelTables Tables() override;
  void OnCreated() override;
  void Initial() override;
  void Hide() override;

 private:
  void ShowMakeList(const ChosenItems& earlier, const std::shared_ptr<BuildingNet>& building);
  void ShowWeaponFactory(const std::shared_ptr<BuildingNet>& building);
  void OpenWith(bool recipes);
  void Remove() { UIWindows::DeleteWindow(WindowID::MakeSetList); }
  void PostLists();
  void PostChoice();
  void PostRecipe();
};

PanelTables MakeSetListView::Tables() {
  constexpr TxT kWhatToMake{13021};
  // One action serves both the cancel button and the closing cross, so closing the window that way
  // drops the choice too.
  const Action<> cancel = Act<&MakeSetListView::CancelBtnCallBack>(this);
  return {
      .captions = {{"txt_Title", kWhatToMake}, {"txt_Ok", TxT::panel_confirm}, {"txt_Cancel", TxT::panel_cancel}},
      .clicks = {{"OkBtn", Act<&MakeSetListView::OkBtnCallBack>(this)}, {"CancelBtn", cancel}, {"ClosePanel", cancel}}};
}

void MakeSetListView::OnCreated() {
  On<&UIPanel::OpenWindow>(UIMakeSetList::Show);
  On<&UIPanel::CloseWindow>(UIMakeSetList::Hide);
  On<&MakeSetListView::Remove>(UIMakeSetList::Delete);
  On<&MakeSetListView::AddItem>(UIMakeSetList::AddTaskItem);
  // The same message carries either an ItemInfo or a recipe. AddItem takes the first and
  // AddWeaponItem the second.
  On<&MakeSetListView::AddWeaponItem>(UIMakeSetList::AddTaskItem);
  On<&MakeSetListView::RemoveItem>(UIMakeSetList::RemoveTaskItem);
  On<&MakeSetListView::UpdateTaskItem>(UIMakeSetList::UpdateTaskItem);
  On<&MakeSetListView::ShowMakeList>(UIMakeSetList::ShowMakeList);
  On<&MakeSetListView::ShowWeaponFactory>(UIMakeSetList::ShowWeaponFactory);
}

// The tabs are named for an older table of recipes; their captions say what those Types are today.
void MakeSetListView::Initial() {
  HOOK_OVER(&MakeSetListView::Initial, UIPanel::Initial, this);
  constexpr int kFirstFamilyName = 13006;
  UIPanel::Initial();
  // Counts from 0 for the captions, while the lambda's capture raises it to the recipe Type.
  // "Weapon" thus gets text 13006 and Type 1, and "Hand" gets text 13009 and Type 4. The order of
  // the names therefore matters.
  int type = 0;
  for (const char* tab : {"Weapon", "Shoes", "Back", "Hand"}) {
    const kit::Node toggle = kit::Node(this)[tab].Text(TxT(kFirstFamilyName + type));
    toggle.As<ui::Toggle>().changed.Add({this, [this, own = ++type](bool on) {
                                           // A tab that goes off leaves EquipType as it is, and
                                           // the list is just drawn again. So when two tabs report
                                           // a change of place, the result is right whichever
                                           // reports first.
                                           if (on) EquipType = own;
                                           InitWeaponFactoryItem();
                                         }});
  }
}

void MakeSetListView::Hide() {
  HOOK_OVER(&MakeSetListView::Hide, UIPanel::Hide, this);
  UIPanel::Hide();
  // Drops the amounts, which is why OkBtnCallBack posts them before it asks for the window to be
  // hidden.
  deleteData();
}

void MakeSetListView::deleteData() {
  HOOK(&MakeSetListView::deleteData, this);
  m_setTaskItemDict.Clear();
}

// Shows exactly one of the two areas, products or recipes, as both share the window.
void MakeSetListView::OpenWith(bool recipes) {
  OpenWindow();
  kit::Node(this)["ItemList"].Show(!recipes);
  kit::Node(this)["WeaponFactory"].Show(recipes);
}

void MakeSetListView::ShowMakeList(const ChosenItems& earlier, const std::shared_ptr<BuildingNet>& building) {
  HOOK(&MakeSetListView::ShowMakeList, this, earlier, building);
  const ChosenItems kept = earlier;  // it may be this window's own choice, which listing empties
  OpenWith(false);
  InitMakeItemList(building);
  // The amounts can be put back only now, when the rows for this building are there.
  InitSelectItem(kept);
}

void MakeSetListView::InitMakeItemList(const std::shared_ptr<BuildingNet>& building) {
  HOOK(&MakeSetListView::InitMakeItemList, this, building);
  m_buildInfo = building;
  // Amounts chosen for the building before must not be posted with this one's.
  deleteData();
  kit::Node(this)["SetMakeItem"].Repeat(ProductsAt(building->Kind()), [](kit::Node row, const ItemInfo& product) {
    row["Row"].As<ProductRow>().InitMakeItem(product.itemType, product.itemID);
  });
  if (building->Kind() != BuildType::CrushMachine) items::ScrollToTop(kit::Node(this)["ItemList"]);
}

// Puts earlier amounts back into the rows that match. It writes to the rows and not to
// m_setTaskItemDict, which InitMakeItemList has just emptied.
void MakeSetListView::InitSelectItem(const ChosenItems& earlier) {
  HOOK(&MakeSetListView::InitSelectItem, this, earlier);
  for (ProductRow* row : Owner().GetAllBelow<ProductRow>()) {
    for (const auto& [key, item] : earlier) {
      if (item.itemType != row->m_itemType || item.itemID != row->m_itemId) continue;
      // The limit may have changed since the choice was made: an earlier 10 with a limit of 4 now
      // becomes 4.
      row->m_itemCount = std::clamp(item.itemCount, 0, row->m_maxItemCount);
      row->CheckCount();
    }
  }
}

void MakeSetListView::ShowWeaponFactory(const std::shared_ptr<BuildingNet>& building) {
  HOOK(&MakeSetListView::ShowWeaponFactory, this, building);
  OpenWith(true);
  m_buildInfo = building;
  // Tab and list are set here directly, so the result does not depend on whether SetOn reports a
  // change for a tab that was on already.
  EquipType = 1;
  kit::Node(this)["Weapon"].As<ui::Toggle>().SetOn(true);
  InitWeaponFactoryItem();
}

// Lists the recipes of the current tab that the building's level allows. On tab 1 in a building of
// level 3, a recipe of Type 1 with EquipLevel 3 stays, and one with EquipLevel 4 goes.
void MakeSetListView::InitWeaponFactoryItem() {
  HOOK(&MakeSetListView::InitWeaponFactoryItem, this);
  const int level = m_buildInfo ? m_buildInfo->BuildingLv() : 0;
  std::vector<Recipe> recipes = StaticData::Current().AllStaticFix<WeaponFactoryFixedData>().Values();
  // Erases from a local vector of pointers, so the static table keeps its recipes.
  std::erase_if(recipes, [&](const Recipe& recipe) { return recipe->Type != EquipType || recipe->EquipLevel > level; });
  const auto show = [this](kit::Node row, const Recipe& recipe) {
    row.Select(recipe == wfData)["txt_Name_n"].Text(TxT::roleProp_level_f2, recipe->Name, recipe->EquipLevel);
  };
  kit::Node(this)["WeaponFactoryItem"].Repeat(recipes, show, [this](const Recipe& recipe) {
    // Product amounts and a recipe exclude each other: with the amounts gone, OK sends
    // SaveMakeItem in its form without items.
    deleteData();
    SendMsgEasy(UIMakeSetList::AddTaskItem, recipe);
  });
}

void MakeSetListView::AddItem(const ItemInfo& item) {
  HOOK(&MakeSetListView::AddItem, this, item);
  m_setTaskItemDict.Set(item.itemID, item);
  // The construction window hears of the change first, then the hero picker.
  PostLists();
  PostChoice();
}

void MakeSetListView::AddWeaponItem(const Recipe& recipe) {
  HOOK(&MakeSetListView::AddWeaponItem, this, recipe);
  // A null recipe keeps the earlier one, which is then marked and posted again.
  if (recipe) wfData = recipe;
  InitWeaponFactoryItem();
  PostRecipe();
}

// Posts the lists but not the choice; PostChoice follows with the next AddItem, or with OK or
// Cancel.
void MakeSetListView::RemoveItem(int itemID) {
  HOOK(&MakeSetListView::RemoveItem, this, itemID);
  m_setTaskItemDict.Remove(itemID);
  PostLists();
}

void MakeSetListView::UpdateTaskItem(int itemID, const ItemInfo& item) {
  HOOK(&MakeSetListView::UpdateTaskItem, this, itemID, item);
  // An id that is not chosen is ignored, and nothing is posted in either case.
  if (ItemInfo* chosen = m_setTaskItemDict.Find(itemID)) *chosen = item;
}

void MakeSetListView::PostLists() {
  SendMsgEasy(UIMake::ShowMakeItemList, m_setTaskItemDict);
  SendMsgEasy(UIMake::ShowMeterialNeedItemList, m_setTaskItemDict);
}

void MakeSetListView::PostChoice() {
  // An empty choice goes out as a message without a payload, so a receiver has to handle both
  // forms.
  m_setTaskItemDict.Empty() ? SendMsgEasy(UIRoleSelect::SaveMakeItem)
                            : SendMsgEasy(UIRoleSelect::SaveMakeItem, m_setTaskItemDict);
  SendMsgEasy(UIRoleSelect::ShowTaskExpectPanel);
}

void MakeSetListView::PostRecipe() {
  // Until a recipe has been picked there is nothing to announce.
  if (!wfData) return;
  SendMsgEasy(UIMake::ShowWeaponFactoryNeedItemList, wfData);
  SendMsgEasy(UIRoleSelect::ShowWeaponFatoryItem, wfData);
}

void MakeSetListView::OkBtnCallBack() {
  HOOK(&MakeSetListView::OkBtnCallBack, this);
  PostChoice();
  // Without a building the condition is false, and the product lists are posted.
  m_buildInfo && m_buildInfo->Kind() == BuildType::WeaponFactory ? PostRecipe() : PostLists();
  SendMsgEasy(UIMakeSetList::Hide);
}

void MakeSetListView::CancelBtnCallBack() {
  HOOK(&MakeSetListView::CancelBtnCallBack, this);
  // Emptied before the posts below, so both receivers are told of an empty choice. What was chosen
  // before the window opened is not brought back, and the recipe in wfData stays.
  deleteData();
  SendMsgEasy(UIMakeSetList::Hide);
  PostLists();
  PostChoice();
}

TYPES(MakeSetListView, MakeSetItem);
LIVE_FIELDS(MakeSetListView, m_buildInfo, wfData);

}  // namespace game
