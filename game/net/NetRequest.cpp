#include "game/net/NetRequest.h"

#include "game/framework/MessageIds.h"
#include "game/framework/MsgCenter.h"
#include "game/net/NetClient.h"

namespace game {

bool NetRequest::Request(const Route& route, const JsonObject& body) {
  if (NetClient::GetInstance(route.type).Request(route.route, body, route.back)) return true;
  if (!route.quiet) MsgCenter::SendMsgEasy(UIMsgBoxTip::Show, NetCode::LINE_LOST);
  return false;
}

}  // namespace game
