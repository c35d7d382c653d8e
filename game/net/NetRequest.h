// NetRequest is the base of request records. A feature fills a record and sends it; the reply goes to the session's
// handler that the route names.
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
  const char* back = nullptr;  // the name of the reply's handler
  NetClientType type = NetClientType::GameServer;
  bool quiet = false;  // sent by the game itself, so the player is not told when there is no line
};

struct NetRequest : Hookable {
  // Request returns false while there is no line. The player has been told then, unless the route is quiet, and the
  // caller must not wait for a reply.
  static bool Request(const Route& route, const JsonObject& body);

  // IsQuiet says whether the route is quiet. The game itself repeats a quiet request that was lost with the line.
  static bool IsQuiet(const std::string& route);

  // The bodies of the requests to `route` that the game server has not answered yet. A request that was lost with the
  // line is among them until the burst after the reconnection is over.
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

// REQUEST defines Request() for the common case, in which every field goes to the record's own route, and makes the
// record known to scripts.
#define REQUEST(Record) REQUEST_BY(Record, Request)
#define REQUEST_BY(Record, Method) \
  bool Record::Method() const {    \
    HOOK(&Record::Method, this);   \
    return Send(*this);            \
  }                                \
  TYPES(Record);
