// Requests about the other players: the leaderboard, the chat, and their calls for relief. AccountRequests.h has the
// player's own calls.
#pragma once

#include "game/framework/MessageIds.h"
#include "game/net/NetRequest.h"

namespace game {

// The lists of the leaderboard.
enum class RankType {
  TOTAL_SCOR = 1,
  GAME_COUNT,
  WIN_COUNT,
  AVG_SCORE,
  AVG_KILL,
  PROP_BUILD,
  DAY_COUNT,
  RENOWN,
};
ENUM(RankType, TOTAL_SCOR, GAME_COUNT, WIN_COUNT, AVG_SCORE, AVG_KILL, PROP_BUILD, DAY_COUNT, RENOWN)

struct GetRankListRequest : NetRequest {
  static constexpr Route kRoute{"rank.rankHandler.getList", "RankListResponse"};
  int listType = 0;  // a RankType

  bool Request() const;
  FIELDS(GetRankListRequest, listType)
};

// Every player with a line to the chat is in this channel. The other channels belong to the rooms of matches.
inline constexpr const char* kGlobalChannel = "global";

// ChatLine::IsOpen: the player is signed in to the chat, for the first time or after a loss, and is in the global
// channel only.
MESSAGE_GROUP(ChatLine, 41460, 41469, IsOpen)

struct JoinChatRequest : NetRequest {
  static constexpr Route kRoute{"chat.chatHandler.join", "JoinChannelCallback", NetClientType::Chat, true};
  int type = 1;
  std::string channel;

  bool Request() const;
  FIELDS(JoinChatRequest, type, channel)
};

struct LeaveChatRequest : NetRequest {
  static constexpr Route kRoute{"chat.chatHandler.leave", "LeaveChannelCallback", NetClientType::Chat, true};
  int type = 1;
  std::string channel;

  bool Request() const;
  FIELDS(LeaveChatRequest, type, channel)
};

struct SendChatRequest : NetRequest {
  static constexpr Route kRoute{"chat.chatHandler.chat", "ChatCallback", NetClientType::Chat};
  int type = 0;  // 0 in the global channel, 1 in any other
  std::string channel, to, message;

  bool Request() const;
  FIELDS(SendChatRequest, type, channel, to, message)
};

// QuerySalvationRequest asks for the other players' open calls for relief.
struct QuerySalvationRequest : NetRequest {
  static constexpr Route kRoute{
      .route = "logic.salvationHandler.query", .back = "QuerySalvationResponse", .quiet = true};

  bool Request() const;
  FIELDS(QuerySalvationRequest)
};

}  // namespace game
