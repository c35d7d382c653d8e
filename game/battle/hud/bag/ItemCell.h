// ItemCell shows a stack in full: icon, name in the colour of its quality, weight, and its description or what it
// breaks down into.
#pragma once

#include "game/Common.h"
#include "game/data/tables/rows/ItemType.h"
#include "game/data/tables/rows/Item_Fix.h"

namespace game {

class ItemCell : public Component {
 public:
  FIELDS(ItemCell)

  void ShowStack(const Item_Fix& item, int count);
  void Describe(const Item_Fix& item);  // or says what the item breaks down into
  void ShowItemSplit(int bonusId);
};

// This cell shows the chosen item of the bag.
class RoleCollectItemBagPanel_GridComponent : public ItemCell {
 public:
  int which = -1;
  FIELDS(RoleCollectItemBagPanel_GridComponent, which)

  void SetRoleCollectItemBagData(const Item_Fix* item, int num, int index);
  void CleanData();
};

// RoleCollectItemData is a row of the item tables with a count.
struct RoleCollectItemData {
  std::shared_ptr<Item_Fix> itemdata{};
  int num = 0;
  FIELDS(RoleCollectItemData, itemdata, num)

  static RoleCollectItemData Of(ItemType type, int id, int count);  // `itemdata` is null if the tables have no such row
  ItemInfo Stack() const { return {itemdata->itemType, itemdata->itemID, num}; }
  int Weight() const { return itemdata->itemWeight * num; }
};

}  // namespace game
