/*
 * Passes a request to the client of its type and reports a missing line unless the route is quiet.
 * It also answers which requests still wait, joining those the client holds with those the session
 * keeps after a loss.
 */
#include "game/net/NetRequest.h"

#include <set>

#include "game/net/NetBehaviour.h"
#include "game/net/NetClient.h"
#include "game/net/RequestLock.h"

namespace game {
namespace {

struct QuietRoutes {
  std::set<std::string> asked;
};

bool HandToClient(const std::string& route, const std::string& back, NetClientType type, const JsonObject& body) {
  HOOK_AS("NetRequest.Request", &HandToClient, route, back, type, body);
  NetClient& client = NetClient::GetInstance(type);
  const NetBehaviour* session = NetBehaviour::Instance();
  // GetInstance has to come first, as it makes the session on first use. During the sign-in,
  // requests to the game server are refused as if there were no line.
  if (type == NetClientType::GameServer && session && session->IsSigningIn()) return false;
  if (!client.Request(route, body, back)) return false;
  RequestLock::NoteSent(client, route, body);
  return true;
}

}  // namespace

bool NetRequest::Request(const Route& route, const JsonObject& body) {
  HOOK(&NetRequest::Request, route, body);
  // Noted before sending, so that Proceeds already finds the route quiet if the line is lost at
  // once.
  if (route.quiet) PerWorld<QuietRoutes>().asked.insert(route.route);
  if (HandToClient(route.route, route.back, route.type, body)) return true;
  if (!route.quiet && NetBehaviour::Instance()) NetBehaviour::Instance()->ReportNoLine();
  return false;
}

bool NetRequest::IsQuiet(const std::string& route) {
  return PerWorld<QuietRoutes>().asked.contains(route);
}

std::vector<JsonObject> NetRequest::Awaited(std::string_view route) {
  std::vector<JsonObject> awaited;
  // Asking first keeps a mere query from creating a client.
  if (NetClient::IsHaveConnection(NetClientType::GameServer))
    awaited = NetClient::GetInstance(NetClientType::GameServer).WaitingAt(route);
  if (const NetBehaviour* session = NetBehaviour::Instance())
    for (const NetMessage& lost : session->Unanswered())
      if (lost.route == route) awaited.push_back(lost.message.Copy());
  return awaited;
}

}  // namespace game
