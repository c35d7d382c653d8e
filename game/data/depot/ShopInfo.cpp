/*
 * Records each shop's stock by trade id as slots are reported. GetShopNetData returns null for a
 * shop without any recorded slot.
 */
#include "game/data/depot/ShopInfo.h"

namespace game {

const ShopInfo::Stock* ShopInfo::GetShopNetData(int shopID) const {
  HOOK(&ShopInfo::GetShopNetData, this, shopID);
  return allShopItem.Find(shopID);
}

void ShopInfo::AddShopItem(int shopID, const ShopItemNet& slot) {
  HOOK(&ShopInfo::AddShopItem, this, shopID, slot);
  // The first slot creates the shop's entry; a later one with the same trade id replaces the old.
  allShopItem[shopID].Set(slot.tradeID, slot);
}

void ShopInfo::ClearFields() {
  HOOK(&ShopInfo::ClearFields, this);
}

TYPES(ShopInfo, ShopItemNet);

}  // namespace game
