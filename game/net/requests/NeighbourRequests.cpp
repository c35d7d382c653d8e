/*
 * Defines how the leaderboard, chat and relief requests are sent, and registers RankType.
 */
#include "game/net/requests/NeighbourRequests.h"

#include "game/Common.h"

namespace game {

REQUEST(GetRankListRequest)
REQUEST(JoinChatRequest)
REQUEST(LeaveChatRequest)
REQUEST(SendChatRequest)
REQUEST(QuerySalvationRequest)
TYPES(RankType);

}  // namespace game
