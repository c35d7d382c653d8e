// The base of request records. A feature fills one and sends it; the reply goes to the session's handler of that name.
//   struct CookRequest : NetRequest {
//     static constexpr Route kRoute{"logic.workHandler.cook", "CookResponse"};
//     std::string buildingGUID;
//     bool Request() const;
//     FIELDS(CookRequest, buildingGUID)
//   };
// In its source file: REQUEST(CookRequest)
#pragma once

#include "game/data/json/JsonNet.h"
#include "game/net/NetMessage.h"

namespace game {

struct Route {
  const char* route = nullptr;
  const char* back = nullptr;  // the reply's handler
  NetClientType type = NetClientType::GameServer;
  bool quiet = false;  // sent on the game's own account: the player need not hear that it could not be
};

struct NetRequest : Hookable {
  // False while there is no line; the player has then been told, and whatever waits for the reply must not.
  static bool Request(const Route& route, const JsonObject& body);

  // Whether the game asks there on its own account. It sees by itself to what is lost with a line.
  static bool IsQuiet(const std::string& route);

  // What the game server has been asked there and has not answered yet. If the line is lost first, that is known once
  // the server has told of everything anew.
  static std::vector<JsonObject> Awaited(std::string_view route);

  template <class T>
  static JsonObject Json(const T& request, JsonNetFlag flag = JsonNetFlag::ZERO) {
    return JsonNet::Json(request, flag);
  }
  template <class T>
  static bool Send(const T& request, const Route& route = T::kRoute, JsonNetFlag flag = JsonNetFlag::ZERO) {
    return Request(route, Json(request, flag));
  }
};

}  // namespace game

// Defines Request() for the common case, every field to the record's own route, and makes the record known to scripts.
#define REQUEST(Record) REQUEST_BY(Record, Request)
#define REQUEST_BY(Record, Method) \
  bool Record::Method() const {    \
    HOOK(&Record::Method, this);   \
    return Send(*this);            \
  }                                \
  TYPES(Record);
