// What a character or a car carries: stacks by kind and id. A stack below 1 counts as absent.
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

  // Neither sets a bound: the owner of the bag asks first.
  bool AddNum(int num);
  bool ReplaceNum(int num);

  FIELDS(ItemNumData, itemType, itemId, itemNum)
};

using ItemBag = Dictionary<ItemType, Dictionary<int, ItemNumData>>;

// An empty stack for every item of the tables.
ItemBag PrefilledBag();

// From the server's lists and back. An item that is listed twice is summed.
ItemBag BagOf(const std::vector<ItemNet>& items);
std::vector<ItemNet> ItemsOf(const ItemBag& bag);

}  // namespace game
