// DepotInfo is the warehouse: a count for every item of the design tables, 0 for those that the player has none of.
#pragma once

#include "game/Common.h"
#include "game/data/depot/ItemNet.h"
#include "game/data/tables/rows/Item_Fix.h"

namespace game {

// One row of a warehouse list.
struct DepotDataBase {
  std::shared_ptr<Item_Fix> dataBase{};
  int num = 0;
  FIELDS(DepotDataBase, dataBase, num)
};

class DepotInfo : public Hookable {
 public:
  DepotInfo();

  void UpdateDicData();
  // UpdateItemDic takes the stack's count as the new total. An item that the tables lack is ignored.
  void UpdateItemDic(const ItemNet& stack);
  void ClearFields();

  // By kind and item id, in the tables' order. The keys never change.
  Dictionary<ItemType, Dictionary<int, int>> depotItemDic;

  FIELDS(DepotInfo, depotItemDic)
};

class DepotDataHelper : public Hookable {
 public:
  static int GetItemCount(ItemType type, int itemID);

  FIELDS(DepotDataHelper)
};

}  // namespace game
