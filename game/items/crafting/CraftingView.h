// CraftingView and CraftingCtrl are what the windows of the five workshops have in common: the products on the left; on
// the right the product in hand, the materials, the heroes and the water. The order closes the window, and is sent when
// the hero has done the work. A workshop's own controller says what can be made and how it is ordered; its template
// fills the left side of UIPanel/Crafting/Workshop.
#pragma once

#include "game/framework/ui/UIPanel.h"
#include "game/framework/ui/kit/ItemLook.h"
#include "game/items/crafting/CraftingParts.h"

namespace game {

class CraftingView;

class CraftingCtrl : public Hookable {
 public:
  std::shared_ptr<BuildingNet> m_buildInfo;
  BuildFunc m_buildFunc = BuildFunc::Make;
  ChosenItems m_setTaskItemDict;   // the chosen products by item id
  std::vector<int> buildItemList;  // the items that the building plan asks for, also those that are there
  bool materialEnough = false, cost_enough = false;
  FIELDS(CraftingCtrl, m_buildInfo, m_buildFunc, m_setTaskItemDict, buildItemList, materialEnough, cost_enough)

  CraftingCtrl(CraftingView& owner, BuildType workshop) : view(owner), workshop_(workshop) {}
  virtual ~CraftingCtrl() = default;

  void InitData(BuildFunc action, const std::shared_ptr<BuildingNet>& building);
  void InitView();
  virtual void FillAnew();
  virtual void DeleteData();

  void AddItem(const ItemInfo& item);
  void RemoveItem(int itemID);
  void saveMakeItem(const ChosenItems& chosen);

  void SetMaterialNum();
  void SetFinishTime();       // writes the water
  void SetTaskExpectPanel();  // empties the line for the water
  void CheckWorkBtnState();
  void WorkBtnCallBack();
  void CancelCallBack();

 protected:
  // ListProducts fills the left side, and returns the materials that are listed even if the order does not change them.
  virtual std::vector<ItemInfo> ListProducts() = 0;
  virtual Action<> Order() const = 0;
  // What the order does to the materials; below 0: used up.
  virtual std::vector<ItemInfo> Changes() const;
  virtual int Water() const;
  virtual std::vector<ItemInfo> Price() const;  // all that the order takes
  virtual void ChoiceChanged();
  virtual bool HasChoice() const { return !m_setTaskItemDict.Empty(); }
  bool CanPayWith(const ItemInfo& product);  // in the order, instead of what is chosen of that product

  kit::Node Window() const;
  int Level() const { return m_buildInfo ? m_buildInfo->BuildingLv() : 0; }
  Sub_ItemConsume& Materials() const { return Window()["ConsumePart_c"].As<Sub_ItemConsume>(); }
  Sub_ResourceCost& Cost() const { return Window()["CostPart_c"].As<Sub_ResourceCost>(); }
  // MarkForThePlan marks a row if the building plan asks for its item: in amber as long as that is short.
  void MarkForThePlan(kit::Node row, ItemType type, int itemID, const std::vector<ItemInfo>& lacking) const;

  // The rows of one kind of item that pass the test, in the order of the table.
  static std::vector<ItemInfo> ItemsOf(ItemType kind, const std::function<bool(const Item_Fix&)>& test = {});
  static std::vector<ItemInfo> ChipsOf(Item_15DetauledType use);
  virtual EmblemType Craft() const;
  // What the order uses up: `needs`, less what the hero who knows the craft best saves.
  std::vector<ItemInfo> UsedUp(std::vector<ItemInfo> needs) const;
  void ListRows(const char* pattern, const std::vector<ItemInfo>& products);
  void AdoptRows();  // lets a click on a row take its product in hand; at first, the first product is in hand
  void Present(const Item_Fix* item);

  template <class Request>
  Action<> OrderOfItems() const {
    Request request;
    request.buildingGUID = m_buildInfo->buildingGUID;
    for (const auto& [id, item] : m_setTaskItemDict) request.items.push_back(items::StackOf(item));
    return [request] { request.Request(); };
  }

  CraftingView& view;
  std::vector<Ref<ProductRow>> rows_;
  int inHand_ = 0;  // the id of the product in hand

 private:
  BuildType workshop_;
  std::vector<ItemInfo> shelf_;
};

class CraftingView : public UIPanel {
 public:
  int selectHero = 0;
  std::shared_ptr<CraftingCtrl> m_ctrl;
  FIELDS(CraftingView, selectHero)

  PanelTables Tables() override;
  void Initial() override;
  void Show() override;
  void Hide() override;
  void FillAnew() override;

  void OnSelectHero(int heroId);
  void BuildListBtnCallBack();

 protected:
  // `heroRow` is the class of the two rows that scripts fill with heroes.
  void Serve(std::shared_ptr<CraftingCtrl> ctrl, TxT title, TxT work, std::string_view heroRow = {});
  // `show` is the first message of the window's group. The groups of all workshops begin with the same six messages.
  void ListenToWindow(MsgId show, MsgId cleanAll);
  void ListenToRows(MsgId addItem, MsgId subItem);
  void OpenFor(BuildFunc action, const std::shared_ptr<BuildingNet>& building);
  void TakePlan(const std::vector<int>& itemIDs) { m_ctrl->buildItemList = itemIDs; }

 private:
  void Remove();
  void Recheck();
  void Replace(const ChosenItems& chosen) { m_ctrl->saveMakeItem(chosen); }
  void Clean() { m_ctrl->saveMakeItem({}); }
  void Add(const ItemInfo& item) { m_ctrl->AddItem(item); }
  void Subtract(int itemID) { m_ctrl->RemoveItem(itemID); }

  TxT title_{}, work_{};
  std::string_view heroRow_;
};

}  // namespace game
