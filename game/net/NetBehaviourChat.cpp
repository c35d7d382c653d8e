// The chat's part of NetBehaviour: the second sign-in, from the chat's gate to its connector.
#include "game/audio/AudioController.h"
#include "game/data/Model.h"
#include "game/data/player/PlayerInfo.h"
#include "game/data/social/MessageCenterInfo.h"
#include "game/net/NetBehaviour.h"
#include "game/net/NetClient.h"
#include "game/net/NetHandler.h"
#include "game/net/SignInKey.h"
#include "game/net/requests/NeighbourRequests.h"

namespace game {
namespace {

NetClient& Chat() {
  return NetClient::GetInstance(NetClientType::Chat);
}

// HasOldKey: the player was signed in anew while the chat was connecting. No tip is needed, because the chat's window
// tries again with the new key.
bool HasOldKey(const NetMessage& message) {
  return message.code == kKeyNoLongerFits;
}

}  // namespace

void NetBehaviour::OnChatNetHandshake(const NetMessage& message) {
  HOOK(&NetBehaviour::OnChatNetHandshake, this, message);
  const NetClientType type = message.clientType;
  if (type != NetClientType::GateChat && type != NetClientType::Chat) return;
  if (!Proceeds(message, HasOldKey(message) ? OnError::Silent : OnError::StopWithTip))
    return NetClient::GetInstance(type).Disconnect();

  if (type == NetClientType::Chat) {
    RegisterChatPushRoute();
    return LoginChatConnector();
  }
  Chat().GameServerHost = message.response.Require<std::string>("connector.host");
  Chat().GameServerPort = message.response.Require<int>("connector.port");
  NetClient::GetInstance(type).Disconnect();
  ConnectChatConnector();
}

void NetBehaviour::ConnectChatConnector() {
  HOOK(&NetBehaviour::ConnectChatConnector, this);
  Chat().LoginStep = ELoginStep::NotLogin;
  Chat().Connect(Chat().GameServerHost, Chat().GameServerPort, ConnectorUser(), "OnChatNetHandshake");
}

void NetBehaviour::RegisterChatPushRoute() {
  HOOK(&NetBehaviour::RegisterChatPushRoute, this);
  Chat().On("onChat", "OnChat");
}

void NetBehaviour::LoginChatConnector() {
  HOOK(&NetBehaviour::LoginChatConnector, this);
  // The player model is empty while the player is signed in anew after a long pause. The chat's window connects again
  // when it opens.
  if (model::Player().userID == PlayerInfo().userID) return Chat().Disconnect();
  JsonObject body;
  body.Add(NetKey::USER_ID, model::Player().userID).Add(NetKey::NICKNAME, model::Player().nickName);
  Chat().LoginStep = ELoginStep::Handshake;
  Chat().Request(NetRoute::CONNECTOR_LOGIN, body, "OnChatConnectorLogin");
}

void NetBehaviour::OnChatConnectorLogin(const NetMessage& message) {
  HOOK(&NetBehaviour::OnChatConnectorLogin, this, message);
  if (HasOldKey(message)) return Chat().Disconnect();
  if (!message.OK()) return Post(UIMsgBoxTip::Show, message.code);
  Chat().LoginStep = ELoginStep::Login;
  Post(ChatLine::IsOpen);
}

void NetBehaviour::OnChat(const NetMessage& message) {
  HOOK(&NetBehaviour::OnChat, this, message);
  for (const JsonObject& line : message.response.Objects("messages"))
    model::Messages().AddLogMessage(line.Require<int>("id"), line);
  AudioController::Instance().SoundPlay("Sound/pick_up", 0.5f);
  Post(UIChat::OnChat);
}

void NetBehaviour::OnChatNetStateChanged(const NetMessage& message) {
  HOOK(&NetBehaviour::OnChatNetStateChanged, this, message);
}

}  // namespace game
