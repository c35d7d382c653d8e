// NetMessage is a server's reply or push, or a change of the line's state, on its way to the handler that it names.
#pragma once

#include "game/data/json/JsonObject.h"
#include "game/net/NetProtocol.h"

namespace game {

enum class NetClientType { Gate, GameServer, GateChat, Chat };
ENUM(NetClientType, Gate, GameServer, GateChat, Chat)

struct NetMessage {
  NetClientType clientType = NetClientType::Gate;
  std::string callbackName{};
  int code = 0;                   // 0 for a change of the line's state, whose response holds "status" and "reason"
  JsonObject response{};          // the reply, the push or the handshake
  std::string route{};            // of a reply: the route of its request
  JsonObject message{};           // of a reply: the body of its request
  uint64_t number = 0;            // of a reply: which request of its client it answers
  bool isCausedByPlayer = false;  // the player's press has sent the request

  bool OK() const { return code == NetCode::OK; }
  FIELDS(NetMessage, clientType, callbackName, code, response, route, message)
};

}  // namespace game
