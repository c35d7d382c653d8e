// One thing a server has said, or that has happened to the line, on its way to the handler named in it.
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
  std::string route{};            // of a reply: where its request went
  JsonObject message{};           // and what it said
  bool isCausedByPlayer = false;  // a press of the player's has sent it

  bool OK() const { return code == NetCode::OK; }
  FIELDS(NetMessage, clientType, callbackName, code, response, route, message)
};

}  // namespace game
