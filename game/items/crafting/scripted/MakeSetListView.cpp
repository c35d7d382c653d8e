// MakeSetListView is an older window, which only scripts open. The player chooses counts of products, or one of the
// weapon works' recipes, and the window passes the choice to the list of heroes and to the construction window.
#include "engine/ui/controls/Toggle.h"
#include "game/base/work/BuildHelper.h"
#include "game/data/depot/Stock.h"
#include "game/data/tables/StaticData.h"
#include "game/data/tables/rows/ArmTypes.h"
#include "game/data/tables/rows/Recipes.h"
#include "game/framework/ui/UIPanel.h"
#include "game/framework/ui/kit/ItemLook.h"
#include "game/items/crafting/CraftingRows.h"

namespace game {
namespace {

// Walks one static table and keeps the rows the test accepts. Each result holds the row's type and
// its key in the table as id; the amount is left to the product rows of the window.
template <class Row, class Test>
std::vector<ItemInfo> RowsThat(Test passes) {
  std::vector<ItemInfo> listed;
  for (const auto& [id, row] : StaticData::Current().AllStaticFix<Row>()) {
    if (passes(*row)) listed.push_back({row->itemType, id});
  }
  return listed;
}

// Maps a workshop to its table and to the rule for listing a row: a flag in the row, stock in the
// depot, a kind of food, or no condition at all. A workshop without a case has no products, and
// the list is empty.
std::vector<ItemInfo> ProductsAt(BuildType workshop) {
  // A generic lambda, because it is used on rows of two different types.
  const auto isListed = [](const auto& row) { return row.isShowInStuffList == 1; };
  switch (workshop) {
    case BuildType::CraftsmanTable:
      return RowsThat<Item_17CoFix>(isListed);
    case BuildType::MixMachine:
      return RowsThat<Item_16RaMaFix>(isListed);
    case BuildType::CrushMachine:
      // Depends on the depot and not on the table alone, so the same workshop can list other
      // products each time it is opened.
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

// Names the messages for adding and removing. They reach the window through Add and Drop, which
// pass them on to the controller.
struct MakeSetItem : ProductRow {
  MakeSetItem() : ProductRow(UIMakeSetList::AddTaskItem, UIMakeSetList::RemoveTaskItem) {}
  FIELDS(MakeSetItem)
};

// Holds the choice and posts it, while MakeSetListView builds the product rows and receives the
// messages. A message goes from the window's forwarder to a method here, which changes the choice
// and then tells the construction window, the hero picker or both. Amounts and recipe are kept
// apart: deleteData clears the amounts and not the recipe.
class MakeSetListCtrl : public Hookable {
 public:
  using Recipe = std::shared_ptr<WeaponFactoryFixedData>;

  // May be null, in which case the recipe list takes the level as 0 and OK posts the product
  // lists.
  std::shared_ptr<BuildingNet> m_buildInfo;
  ChosenItems m_setTaskItemDict;  // by item id
  // Compared by pointer to mark the chosen row, so it has to be the very object that the static
  // table holds, not a copy of it.
  Recipe wfData;
  WeaponFactoryItemType EquipType = WeaponFactoryItemType::Weapon;  // the tab, which is a recipe's Type
  FIELDS(MakeSetListCtrl, m_buildInfo, m_setTaskItemDict, wfData, EquipType)

  explicit MakeSetListCtrl(kit::Node window) : view(window) {}

  void SetBuildData(const std::shared_ptr<BuildingNet>& building);
  void deleteData();
  void AddItem(const ItemInfo& item);
  void AddWeaponItem(const Recipe& recipe);
  void RemoveItem(int itemID);
  void UpdateTaskItem(int itemID, const ItemInfo& item);

  void InitWeaponFactoryItem();
  void WeaponToggleCallBack(bool on);
  void ShoesToggleCallBack(bool on);
  void BackToggleCallBack(bool on);
  void HandToggleCallBack(bool on);
  void OkBtnCallBack();
  void CancelBtnCallBack();

 private:
  void ShowTab(bool on, WeaponFactoryItemType type);
  void PostLists();
  void PostChoice();
  void PostRecipe();

  // The window's node, below which the recipe rows are looked up.
  kit::Node view;
};

// WeaponFactoryItem is one recipe of the weapon works.
struct WeaponFactoryItem : Component {
  FIELDS(WeaponFactoryItem)

  void InitItemData(const MakeSetListCtrl::Recipe& recipe, MakeSetListCtrl& list);
};

class MakeSetListView : public UIPanel {
 public:
  // Shared with no one in this code. Recipe rows keep a plain reference to the controller in their
  // click actions, so it has to live as long as they do.
  std::shared_ptr<MakeSetListCtrl> m_makeSetCtrl;
  FIELDS(MakeSetListView)

  void InitMakeItemList(const std::shared_ptr<BuildingNet>& building);
  void InitSelectItem(const ChosenItems& earlier);

  PanelTables Tables() override;
  void OnCreated() override;
  void Initial() override;
  void Hide() override;

 private:
  using Recipe = MakeSetListCtrl::Recipe;

  void ShowMakeList(const ChosenItems& earlier, const std::shared_ptr<BuildingNet>& building);
  void ShowWeaponFactory(const std::shared_ptr<BuildingNet>& building);
  void OpenWith(bool recipes);
  void Remove() { UIWindows::DeleteWindow(WindowID::MakeSetList); }
  // Add and Choose answer the same message, AddTaskItem, and differ in what it carries: an amount
  // of a product or a recipe.
  void Add(const ItemInfo& item) { m_makeSetCtrl->AddItem(item); }
  void Choose(const Recipe& recipe) { m_makeSetCtrl->AddWeaponItem(recipe); }
  void Drop(int itemID) { m_makeSetCtrl->RemoveItem(itemID); }
  void Update(int itemID, const ItemInfo& item) { m_makeSetCtrl->UpdateTaskItem(itemID, item); }
};

void MakeSetListCtrl::SetBuildData(const std::shared_ptr<BuildingNet>& building) {
  HOOK(&MakeSetListCtrl::SetBuildData, this, building);
  m_buildInfo = building;
}

void MakeSetListCtrl::deleteData() {
  HOOK(&MakeSetListCtrl::deleteData, this);
  m_setTaskItemDict.Clear();
}

// Stores the item under its id, then posts at once, so the other windows follow each change
// without waiting for OK.
void MakeSetListCtrl::AddItem(const ItemInfo& item) {
  HOOK(&MakeSetListCtrl::AddItem, this, item);
  m_setTaskItemDict.Set(item.itemID, item);
  PostLists();
  PostChoice();
}

void MakeSetListCtrl::AddWeaponItem(const Recipe& recipe) {
  HOOK(&MakeSetListCtrl::AddWeaponItem, this, recipe);
  // Null leaves the earlier recipe chosen. The rows are drawn again after this line, so that the
  // mark moves to the new recipe.
  if (recipe) wfData = recipe;
  InitWeaponFactoryItem();
  PostRecipe();
}

void MakeSetListCtrl::RemoveItem(int itemID) {
  HOOK(&MakeSetListCtrl::RemoveItem, this, itemID);
  m_setTaskItemDict.Remove(itemID);
  // The hero picker is not told here; it gets the choice with the next PostChoice, from AddItem,
  // OK or Cancel.
  PostLists();
}

void MakeSetListCtrl::UpdateTaskItem(int itemID, const ItemInfo& item) {
  HOOK(&MakeSetListCtrl::UpdateTaskItem, this, itemID, item);
  // Changes an entry that exists and never adds one. Nothing is posted, so the new amount goes out
  // with the next post.
  if (ItemInfo* chosen = m_setTaskItemDict.Find(itemID)) *chosen = item;
}

// Draws the recipes of the tab up to the building's level. At level 2 on the Weapon tab, a weapon
// recipe of EquipLevel 2 is shown, one of EquipLevel 3 is not, and neither is a recipe of another
// Type.
void MakeSetListCtrl::InitWeaponFactoryItem() {
  HOOK(&MakeSetListCtrl::InitWeaponFactoryItem, this);
  const int level = m_buildInfo ? m_buildInfo->BuildingLv() : 0;
  std::vector<Recipe> recipes = StaticData::Current().AllStaticFix<WeaponFactoryFixedData>().Values();
  // The vector is this call's own, so erasing from it leaves the table whole. The tab is cast
  // because the recipe holds its Type as a number.
  std::erase_if(recipes,
                [&](const Recipe& recipe) { return recipe->Type != int(EquipType) || recipe->EquipLevel > level; });
  view["WeaponFactoryItem"].Repeat(recipes, [this](kit::Node row, const Recipe& recipe) {
    row.As<WeaponFactoryItem>().InitItemData(recipe, *this);
  });
}

// Fills one row and sets its click. The click does not touch wfData itself: it sends AddTaskItem,
// which comes back through Choose to AddWeaponItem, where the recipe is stored and the rows are
// drawn again.
void WeaponFactoryItem::InitItemData(const MakeSetListCtrl::Recipe& recipe, MakeSetListCtrl& list) {
  HOOK(&WeaponFactoryItem::InitItemData, this, recipe, list);
  const kit::Node row(this);
  row.Select(recipe == list.wfData)["txt_Name_n"].Text(TxT::roleProp_level_f2, recipe->Name, recipe->EquipLevel);
  // The recipe is captured by value, so the action shares its ownership and does not lean on the
  // vector that InitWeaponFactoryItem drops when it returns.
  row.OnClick([&list, recipe] {
    // Picking a recipe gives up the product amounts, so a later OK does not save both.
    list.deleteData();
    MsgCenter::SendMsgEasy(UIMakeSetList::AddTaskItem, recipe);
  });
}

// A tab going off changes no type and merely redraws, so it cannot undo the choice of the tab that
// came on.
void MakeSetListCtrl::ShowTab(bool on, WeaponFactoryItemType type) {
  if (on) EquipType = type;
  InitWeaponFactoryItem();
}

// Writes out a full method for each tab, so that each has a name and a HOOK of its own, while
// ShowTab does the work.
#define RECIPE_TAB(CallBack, type)              \
  void MakeSetListCtrl::CallBack(bool on) {     \
    HOOK(&MakeSetListCtrl::CallBack, this, on); \
    ShowTab(on, WeaponFactoryItemType::type);   \
  }

// Becomes WeaponToggleCallBack(bool on), which calls ShowTab(on, WeaponFactoryItemType::Weapon).
RECIPE_TAB(WeaponToggleCallBack, Weapon)
RECIPE_TAB(ShoesToggleCallBack, Shoes)
RECIPE_TAB(BackToggleCallBack, Back)
RECIPE_TAB(HandToggleCallBack, Hand)

void MakeSetListCtrl::PostLists() {
  // Sent for an empty choice as well, which is how the lists learn that nothing is chosen any
  // more.
  MsgCenter::SendMsgEasy(UIMake::ShowMakeItemList, m_setTaskItemDict);
  MsgCenter::SendMsgEasy(UIMake::ShowMeterialNeedItemList, m_setTaskItemDict);
}

void MakeSetListCtrl::PostChoice() {
  // Two forms of one message: no payload means no products are chosen.
  m_setTaskItemDict.Empty() ? MsgCenter::SendMsgEasy(UIRoleSelect::SaveMakeItem)
                            : MsgCenter::SendMsgEasy(UIRoleSelect::SaveMakeItem, m_setTaskItemDict);
  // Comes after SaveMakeItem, so the new choice has been sent before this panel is asked for.
  MsgCenter::SendMsgEasy(UIRoleSelect::ShowTaskExpectPanel);
}

void MakeSetListCtrl::PostRecipe() {
  // A weapon works confirmed before any recipe was picked posts none.
  if (!wfData) return;
  MsgCenter::SendMsgEasy(UIMake::ShowWeaponFactoryNeedItemList, wfData);
  MsgCenter::SendMsgEasy(UIRoleSelect::ShowWeaponFatoryItem, wfData);
}

void MakeSetListCtrl::OkBtnCallBack() {
  HOOK(&MakeSetListCtrl::OkBtnCallBack, this);
  // Sent for each kind of building. At the weapon works it normally takes the empty form, since
  // picking a recipe has cleared the amounts.
  PostChoice();
  m_buildInfo && m_buildInfo->Kind() == BuildType::WeaponFactory ? PostRecipe() : PostLists();
  // Last, because the window's Hide clears the amounts that the lines above post.
  MsgCenter::SendMsgEasy(UIMakeSetList::Hide);
}

void MakeSetListCtrl::CancelBtnCallBack() {
  HOOK(&MakeSetListCtrl::CancelBtnCallBack, this);
  // Cleared first, so the posts at the end carry an empty choice and not the amounts the player
  // gave up.
  deleteData();
  MsgCenter::SendMsgEasy(UIMakeSetList::Hide);
  PostLists();
  PostChoice();
}

PanelTables MakeSetListView::Tables() {
  constexpr TxT kWhatToMake{13021};
  // Reads m_makeSetCtrl at the click and not while the table is built, so the table does not need
  // the controller to exist yet.
  const Action<> cancel = [this] { m_makeSetCtrl->CancelBtnCallBack(); };
  return {
      .captions = {{"txt_Title", kWhatToMake}, {"txt_Ok", TxT::panel_confirm}, {"txt_Cancel", TxT::panel_cancel}},
      .clicks = {{"OkBtn", [this] { m_makeSetCtrl->OkBtnCallBack(); }}, {"CancelBtn", cancel}, {"ClosePanel", cancel}}};
}

void MakeSetListView::OnCreated() {
  // Made before the handlers are registered, because Add, Choose, Drop and Update use it without a
  // check.
  m_makeSetCtrl = std::make_shared<MakeSetListCtrl>(this);
  On<&UIPanel::OpenWindow>(UIMakeSetList::Show);
  On<&UIPanel::CloseWindow>(UIMakeSetList::Hide);
  On<&MakeSetListView::Remove>(UIMakeSetList::Delete);
  On<&MakeSetListView::Add>(UIMakeSetList::AddTaskItem);
  On<&MakeSetListView::Choose>(UIMakeSetList::AddTaskItem);
  On<&MakeSetListView::Drop>(UIMakeSetList::RemoveTaskItem);
  On<&MakeSetListView::Update>(UIMakeSetList::UpdateTaskItem);
  On<&MakeSetListView::ShowMakeList>(UIMakeSetList::ShowMakeList);
  On<&MakeSetListView::ShowWeaponFactory>(UIMakeSetList::ShowWeaponFactory);
}

// The tabs have the names of an older table of recipes; their captions say what the Types are today.
void MakeSetListView::Initial() {
  HOOK_OVER(&MakeSetListView::Initial, UIPanel::Initial, this);
  constexpr int kFirstFamilyName = 13006;
  // The order sets the captions: the texts run from 13006 for "Weapon" to 13009 for "Hand". A tab
  // put in the middle would shift the captions after it.
  constexpr std::pair<const char*, void (MakeSetListCtrl::*)(bool)> kTabs[] = {
      {"Weapon", &MakeSetListCtrl::WeaponToggleCallBack},
      {"Shoes", &MakeSetListCtrl::ShoesToggleCallBack},
      {"Back", &MakeSetListCtrl::BackToggleCallBack},
      {"Hand", &MakeSetListCtrl::HandToggleCallBack}};
  UIPanel::Initial();
  int caption = kFirstFamilyName;
  for (const auto& tab : kTabs) {
    const kit::Node toggle = kit::Node(this)[tab.first].Text(TxT(caption++));
    // The member pointer is captured by value, as `tab` ends with the loop. In the call the star
    // is applied first, so the method runs on the controller object.
    toggle.As<ui::Toggle>().changed.Add(
        {this, [this, changed = tab.second](bool on) { (*m_makeSetCtrl.*changed)(on); }});
  }
}

void MakeSetListView::Hide() {
  HOOK_OVER(&MakeSetListView::Hide, UIPanel::Hide, this);
  UIPanel::Hide();
  // Clears the amounts alone; recipe and tab stay as they were.
  m_makeSetCtrl->deleteData();
}

void MakeSetListView::OpenWith(bool recipes) {
  OpenWindow();
  kit::Node(this)["ItemList"].Show(!recipes);
  kit::Node(this)["WeaponFactory"].Show(recipes);
}

void MakeSetListView::ShowMakeList(const ChosenItems& earlier, const std::shared_ptr<BuildingNet>& building) {
  HOOK(&MakeSetListView::ShowMakeList, this, earlier, building);
  // The copy has to be taken before InitMakeItemList runs and used after it, because
  // InitSelectItem needs the new rows.
  const ChosenItems kept = earlier;  // `earlier` may be this window's own choice, which InitMakeItemList clears
  OpenWith(false);
  InitMakeItemList(building);
  InitSelectItem(kept);
}

void MakeSetListView::InitMakeItemList(const std::shared_ptr<BuildingNet>& building) {
  HOOK(&MakeSetListView::InitMakeItemList, this, building);
  // Without a building, the rows, the stored building and the amounts all stay as they were,
  // though ShowMakeList has opened the window by then.
  if (!building) return;
  m_makeSetCtrl->SetBuildData(building);
  m_makeSetCtrl->deleteData();
  kit::Node(this)["SetMakeItem"].Repeat(ProductsAt(building->Kind()), [](kit::Node row, const ItemInfo& product) {
    row["Row"].As<ProductRow>().InitMakeItem(product.itemType, product.itemID);
  });
  if (building->Kind() != BuildType::CrushMachine) items::ScrollToTop(kit::Node(this)["ItemList"]);
}

// Matches rows to earlier items by type and id together, since the id alone is just the key. Rows
// without a match are left as InitMakeItem set them.
void MakeSetListView::InitSelectItem(const ChosenItems& earlier) {
  HOOK(&MakeSetListView::InitSelectItem, this, earlier);
  for (ProductRow* row : Owner().GetAllBelow<ProductRow>()) {
    for (const auto& [key, item] : earlier) {
      if (item.itemType != row->m_itemType || item.itemID != row->m_itemId) continue;
      // Keeps the amount between 0 and what the row allows now: 7 with a limit of 5 becomes 5.
      row->m_itemCount = std::clamp(item.itemCount, 0, row->m_maxItemCount);
      row->CheckCount();
    }
  }
}

void MakeSetListView::ShowWeaponFactory(const std::shared_ptr<BuildingNet>& building) {
  HOOK(&MakeSetListView::ShowWeaponFactory, this, building);
  OpenWith(true);
  // Has to precede the tab's callback, which filters the recipes by this building's level.
  m_makeSetCtrl->SetBuildData(building);
  // Called directly so that the list is built even if the toggle is on already and SetOn changes
  // nothing.
  m_makeSetCtrl->WeaponToggleCallBack(true);
  kit::Node(this)["Weapon"].As<ui::Toggle>().SetOn(true);
}

TYPES(WeaponFactoryItem, MakeSetListView, MakeSetItem);
LIVE_FIELDS(MakeSetListView, m_makeSetCtrl);

}  // namespace game
