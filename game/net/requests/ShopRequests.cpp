/*
 * Defines how each record of the shop windows is sent.
 */
#include "game/net/requests/ShopRequests.h"

#include "game/Common.h"

namespace game {

REQUEST(GetShopItemsRequest)
REQUEST(TradItemRequest)
REQUEST(ScoreExchangeRequest)

}  // namespace game
