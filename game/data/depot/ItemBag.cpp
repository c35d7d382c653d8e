/*
 * Converts between the server's item lists and bags, and changes the counts of single stacks.
 * BagOf followed by ItemsOf merges repeated items and drops stacks below 1.
 */
#include "game/data/depot/ItemBag.h"

#include "game/Common.h"
#include "game/data/tables/StaticData.h"
#include "game/data/tables/rows/Item_Fix.h"

namespace game {

bool ItemNumData::AddNum(int num) {
  HOOK(&ItemNumData::AddNum, this, num);
  // A negative num takes items away. Nothing stops the count at 0.
  itemNum += num;
  return true;
}

bool ItemNumData::ReplaceNum(int num) {
  HOOK(&ItemNumData::ReplaceNum, this, num);
  itemNum = num;
  return true;
}

ItemBag PrefilledBag() {
  ItemBag bag;
  for (const auto& [type, rows] : StaticData::Current().GetItemFixData()) {
    auto& stacks = bag[type];
    for (const auto& [id, row] : rows) stacks.Add(id, {type, id});
  }
  return bag;
}

ItemBag BagOf(const std::vector<ItemNet>& items) {
  ItemBag bag;
  for (const ItemNet& item : items) {
    auto& stacks = bag[ItemType(item.itemType)];
    // Add leaves an existing stack alone, so an item listed with 2 and then 3 ends at 5.
    stacks.Add(item.itemID, {ItemType(item.itemType), item.itemID});
    stacks[item.itemID].AddNum(item.count);
  }
  return bag;
}

std::vector<ItemNet> ItemsOf(const ItemBag& bag) {
  std::vector<ItemNet> items;
  for (const auto& [type, stacks] : bag)
    for (const auto& [id, stack] : stacks)
      if (stack.itemNum > 0) items.push_back({int(type), id, stack.itemNum});
  return items;
}

TYPES(ItemNumData);

}  // namespace game
