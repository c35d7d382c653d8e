// ShopInfo holds what the shops have in stock, as far as the server has told.
#pragma once

#include "game/Common.h"
#include "game/data/depot/ShopItemNet.h"

namespace game {

class ShopInfo : public Hookable {
 public:
  using Stock = Dictionary<int, ShopItemNet>;  // by trade id

  const Stock* GetShopNetData(int shopID) const;
  void AddShopItem(int shopID, const ShopItemNet& slot);
  void ClearFields();

  Dictionary<int, Stock> allShopItem;  // by shop id

  FIELDS(ShopInfo, allShopItem)
};

}  // namespace game
