// The panels that make up a workshop's window, besides Sub_SelectHero.
#pragma once

#include "game/base/work/BuildingCheck.h"
#include "game/items/crafting/CraftingRows.h"

namespace game {

// Sub_ItemConsume lists the materials, each with what the order would do to its stock. Materials that the order takes
// are on top.
class Sub_ItemConsume : public Component {
 public:
  ItemsByKind itemDic;  // changes of the stock; below 0: used up
  bool IsEnough = true;
  FIELDS(Sub_ItemConsume, itemDic, IsEnough)

  void ClearItems();  // the old rows stay on the screen until ShowItems
  void RegistItem(ItemType type, int id, int num);
  void ShowItems();
  void ChangeNum(ItemType type, int id, int change);

  const std::vector<Ref<MaterialRow>>& Rows() const { return rows_; }

 private:
  std::vector<Ref<MaterialRow>> rows_;
};

// Sub_ItemProduct is the list of pills to choose from. It reports the choice by signals, while the rows of the other
// lists post messages.
class Sub_ItemProduct : public Component {
 public:
  static constexpr int MAXCOUNT = rules::kMostInAnOrder;

  Signal<ItemType, int, int> OnConsumeChanged;  // a material, and the change of its stock
  Signal<int, int> OnProductChanged;            // raised after that: the product, and the change of its count
  Dictionary<int, int> productItems;            // the chosen count of each product
  bool HasProduct = false;
  FIELDS(Sub_ItemProduct, productItems, HasProduct)

  void ClearItems();
  void RegistItem(int id, const std::shared_ptr<IProduct>& product, Sub_ItemConsume* consume = nullptr);
  void ShowItems();
  void ChangeConsume(const IProduct& product, int rate);

 private:
  Dictionary<int, std::shared_ptr<IProduct>> productDic;
};

// Sub_ResourceCost shows the water that the work takes.
class Sub_ResourceCost : public Component {
 public:
  bool IsEnough = true;
  FIELDS(Sub_ResourceCost, IsEnough)

  void CheckCosts(const ItemsByKind& products);
  void CheckCosts(const BuildingNet& building);  // of raising the building, or of tearing it down
  void ResetCosts();

  static int Workload_Make(const ItemsByKind& products);
  static int Workload_Crush(const ItemsByKind& things);
  static int Workload_UpOrDown(const BuildingNet& building);
  bool CheckWater(int workload);
  bool ShowWater(int water);  // returns whether there is that much water
};

}  // namespace game
