// The panels that a workshop's window is put together from, beside Sub_SelectHero.
#pragma once

#include "game/base/work/BuildingCheck.h"
#include "game/items/crafting/CraftingRows.h"

namespace game {

// The materials, each with what the order would do to its stock. What it takes stands on top.
class Sub_ItemConsume : public Component {
 public:
  ItemsByKind itemDic;  // below 0: used up
  bool IsEnough = true;
  FIELDS(Sub_ItemConsume, itemDic, IsEnough)

  void ClearItems();  // the rows stay until ShowItems
  void RegistItem(ItemType type, int id, int num);
  void ShowItems();
  void ChangeNum(ItemType type, int id, int change);

  const std::vector<Ref<MaterialRow>>& Rows() const { return rows_; }

 private:
  std::vector<Ref<MaterialRow>> rows_;
};

// Products to choose from: the pills. It tells of the choice by signals, where the other lists' rows post messages.
class Sub_ItemProduct : public Component {
 public:
  Signal<ItemType, int, int> OnConsumeChanged;  // a material, and by how much its stock would change
  Signal<int, int> OnProductChanged;            // after those: the product, and by how many
  Dictionary<int, int> productItems;            // how many of each are chosen
  bool HasProduct = false;
  FIELDS(Sub_ItemProduct, productItems, HasProduct)

  void ClearItems();
  void RegistItem(int id, const std::shared_ptr<IProduct>& product, Sub_ItemConsume* consume = nullptr);
  void ShowItems();
  void ChangeConsume(const IProduct& product, int rate);

 private:
  Dictionary<int, std::shared_ptr<IProduct>> productDic;
};

// The water that work takes.
class Sub_ResourceCost : public Component {
 public:
  bool IsEnough = true;
  FIELDS(Sub_ResourceCost, IsEnough)

  void CheckCosts(const ItemsByKind& products);
  void CheckCosts(const BuildingNet& building);  // of raising it, or tearing it down
  void ResetCosts();

  static int Workload_Make(const ItemsByKind& products);
  static int Workload_Crush(const ItemsByKind& things);
  static int Workload_UpOrDown(const BuildingNet& building);
  bool CheckWater(int workload);
  bool ShowWater(int water);  // whether there is that much
};

}  // namespace game
