// The requests of the shops' windows.
#pragma once

#include "game/net/NetRequest.h"

namespace game {

struct GetShopItemsRequest : NetRequest {
  static constexpr Route kRoute{"logic.shopHandler.getShopItems", "GetShopItemsResponse"};
  // These are the values for shopID. A request left as constructed asks for the motel store, shop
  // 1.
  static constexpr int kMotelStore = 1, kScoreStore = 2;
  int shopID = kMotelStore;

  bool Request() const;
  FIELDS(GetShopItemsRequest, shopID)
};

struct TradItemRequest : NetRequest {
  static constexpr Route kRoute{"logic.shopHandler.trade", "TradeItemResponse"};
  // Zero is only a starting value; the caller fills in all three before sending.
  int shopID = 0, tradeID = 0, count = 0;

  bool Request() const;
  FIELDS(TradItemRequest, shopID, tradeID, count)
};

struct ScoreExchangeRequest : NetRequest {
  static constexpr Route kRoute{"logic.shopHandler.tradeTemp", "TradeTempResponse"};
  // The price is a constant outside FIELDS, so it is not part of the message.
  static constexpr int kScore = 1000;  // the price

  bool Request() const;
  FIELDS(ScoreExchangeRequest)
};

}  // namespace game
