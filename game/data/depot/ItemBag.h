// ItemBag is what a character or a car carries: stacks by kind and id. A stack below 1 counts as absent.
#pragma once

#include "game/Common.h"
#include "game/data/depot/ItemNet.h"
#include "game/data/tables/rows/ItemType.h"

namespace game {

struct ItemNumData : Hookable {
  ItemType itemType{};
  int itemId = 0, itemNum = 0;

  ItemNumData() = default;
  ItemNumData(ItemType type, int id, int num = 0) : itemType(type), itemId(id), itemNum(num) {}

  // AddNum and ReplaceNum have no upper limit; the owner of the bag checks it first.
  bool AddNum(int num);
  bool ReplaceNum(int num);

  FIELDS(ItemNumData, itemType, itemId, itemNum)
};

using ItemBag = Dictionary<ItemType, Dictionary<int, ItemNumData>>;

// PrefilledBag has an empty stack for every item of the tables.
ItemBag PrefilledBag();

// BagOf and ItemsOf convert the server's lists to bags and back. The counts of an item that is listed twice are added.
ItemBag BagOf(const std::vector<ItemNet>& items);
std::vector<ItemNet> ItemsOf(const ItemBag& bag);

}  // namespace game
