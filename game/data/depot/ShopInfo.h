// What the shops have in stock, as far as the server has told.
#pragma once

#include "game/Common.h"

namespace game {

struct ShopItemNet {
  int tradeID = 0, leftCount = 0;
  FIELDS(ShopItemNet, tradeID, leftCount)
};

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
