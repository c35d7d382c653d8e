// What the main screen asks of the shops.
#pragma once

#include "game/net/NetRequest.h"

namespace game {

struct GetShopItemsRequest : NetRequest {
  static constexpr Route kRoute{"logic.shopHandler.getShopItems", "GetShopItemsResponse"};
  static constexpr int kMotelStore = 1;
  int shopID = kMotelStore;

  bool Request() const;
  FIELDS(GetShopItemsRequest, shopID)
};

struct ScoreExchangeRequest : NetRequest {
  static constexpr Route kRoute{"logic.shopHandler.tradeTemp", "TradeTempResponse"};

  bool Request() const;
  FIELDS(ScoreExchangeRequest)
};

}  // namespace game
