#include "game/net/NetRequest.h"

#include "game/net/NetBehaviour.h"
#include "game/net/NetClient.h"

namespace game {
namespace {

bool HandToClient(const std::string& route, const std::string& back, NetClientType type, const JsonObject& body) {
  HOOK_AS("NetRequest.Request", &HandToClient, route, back, type, body);
  return NetClient::GetInstance(type).Request(route, body, back);
}

}  // namespace

bool NetRequest::Request(const Route& route, const JsonObject& body) {
  if (HandToClient(route.route, route.back, route.type, body)) return true;
  if (!route.quiet && NetBehaviour::Instance()) NetBehaviour::Instance()->ReportNoLine();
  return false;
}

}  // namespace game
