#include "game/net/NetBehaviour.h"

#include "engine/relay/RelayClient.h"
#include "engine/scene/Template.h"
#include "game/Common.h"
#include "game/core/Application.h"
#include "game/core/LevelScene.h"
#include "game/data/Model.h"
#include "game/data/buildings/BuildingsInfo.h"
#include "game/data/local/LocalStorage.h"
#include "game/data/outings/RelayInfo.h"
#include "game/data/player/LoginInfo.h"
#include "game/data/player/PlayerInfo.h"
#include "game/data/rules/Situations.h"
#include "game/data/social/EmailInfo.h"
#include "game/data/tables/TxTExtensions.h"
#include "game/framework/Resources.h"
#include "game/framework/ui/UIWindows.h"
#include "game/framework/ui/kit/Node.h"
#include "game/net/AppConfig.h"
#include "game/net/NetClient.h"
#include "game/net/NetHandler.h"
#include "game/net/SignInKey.h"
#include "game/net/Versions.h"

namespace game {
namespace {

constexpr TxT kTryingAgain{28101}, kOnTheWayBack{28107}, kTheBagWaitsHere{28109};
constexpr int kNotServed = 902;

// Refusals that the game cannot foresee, because they depend on other players or on the state of the server.
constexpr int kNewLineNotSignedInYet = 901, kSignedInElsewhere = 905, kOthersWereFaster = 24805, kNotSaved = 28801;
constexpr int kOnlyTheServerKnows[] = {NetCode::LINE_LOST, NetCode::ERROR,     kNewLineNotSignedInYet,
                                       kKeyNoLongerFits,   kSignedInElsewhere, kOthersWereFaster,
                                       kNotSaved};

// The codes that say that the player's token is no longer valid, because somebody has signed in with the same account.
// A kick brings the first, the handshake of a new line the second.
constexpr int kTokenIsWorthless[] = {kSignedInElsewhere, kKeyNoLongerFits};

struct Session {
  Ref<NetBehaviour> instance;
};

// ShouldHaveBeenForeseen finds refusals that are faults of the game: the windows apply the server's own rules
// (game/data/rules), so they should not have offered the request.
bool ShouldHaveBeenForeseen(const NetMessage& message) {
  return !message.route.empty() && !message.OK() && !std::ranges::count(kOnlyTheServerKnows, message.code);
}

NetClient& Gate() {
  return NetClient::GetInstance(NetClientType::Gate);
}
NetClient& GameServer() {
  return NetClient::GetInstance(NetClientType::GameServer);
}

NoLine WithoutALine() {
  return AnswersFor(LevelScene::Here()).noLine;
}

// On the way home the notice has words of its own, because the hero arrives only with the server's answer.
TxT WhatALostLineMeans() {
  return LevelScene::Here() == Doing::WayHome ? kOnTheWayBack : kTryingAgain;
}

}  // namespace

NetBehaviour* NetBehaviour::Instance() {
  HOOK(&NetBehaviour::Instance);
  return PerWorld<Session>().instance.Get();
}

void NetBehaviour::OnCreated() {
  PerWorld<Session>().instance = this;
}

void NetBehaviour::OnDestroyed() {
  NetClient::Destroy();
}

void NetBehaviour::OnFrame() {
  using enum NetClientType;
  NetClient::RemoveReceiver();
  for (NetClientType type : {Gate, GameServer, GateChat, Chat})
    if (NetClient::IsHaveConnection(type)) HandleMessage(NetClient::GetInstance(type));
  if (retry > MAX_RETRY) TryOnceMoreIfSafe();
  tryingAgain_.Reword(WhatALostLineMeans());
  end_.Feel();
}

void NetBehaviour::HandleMessage(NetClient& client) {
  HOOK(&NetBehaviour::HandleMessage, this, client);
  client.BroadcastMessage();
}

void NetBehaviour::OnNetMessage(const NetMessage& message) {
  if (message.clientType == NetClientType::GameServer) UIWindows::Outdate();
  if (ShouldHaveBeenForeseen(message))
    Log::Warning("{} was offered, and refused: {} {}", message.route, message.code,
                 TxTExtensions::String(message.code));
  if (message.code == NetCode::LINE_LOST && message.clientType == NetClientType::GameServer)
    unanswered_.push_back(message);
  const bool ours = Deliver(this, message,
                            {{"OnNetHandShake", &NetBehaviour::OnNetHandShake},
                             {"OnQueryConnector", &NetBehaviour::OnQueryConnector},
                             {"OnConnectorLogin", &NetBehaviour::OnConnectorLogin},
                             {"OnGetUserInfo", &NetBehaviour::OnGetUserInfo},
                             {"PushEnd", &NetBehaviour::PushEnd},
                             {"OnNetStateChanged", &NetBehaviour::OnNetStateChanged},
                             {"OnChatNetHandshake", &NetBehaviour::OnChatNetHandshake},
                             {"OnChatConnectorLogin", &NetBehaviour::OnChatConnectorLogin},
                             {"OnChat", &NetBehaviour::OnChat},
                             {"OnChatNetStateChanged", &NetBehaviour::OnChatNetStateChanged}});
  if (ours) return;
  if (NetHandler handler = FindNetHandler(message.callbackName)) return handler(message);
  if (message.code == kNotServed) Post(UIMsgBoxTip::Show, message.code);  // without this tip the button would seem dead
}

JsonObject NetBehaviour::WithVersions(JsonObject body) {
  const IVersions& versions = *Provided<IVersions>();
  return body.Add(NetKey::APP_VERSION, versions.AppVersion()).Add(NetKey::RES_VERSION, versions.ResVersion());
}

JsonObject NetBehaviour::ConnectorUser() {
  const AppConfig& config = AppConfig::Current();
  JsonObject user;
  user.Add(NetKey::CHANNEL_ID, config.channelID).Add(NetKey::LOGIN_CHANNEL_ID, config.loginChannelID);
  user.Add(NetKey::APP_ID, config.appID);
  user.Add(NetKey::USER_ID, model::Login().UserID).Add(NetKey::TOKEN, model::Login().Token);
  return WithVersions(user);
}

void NetBehaviour::OnNetHandShake(const NetMessage& message) {
  HOOK(&NetBehaviour::OnNetHandShake, this, message);
  const auto type = message.response.Get<std::string>(NetKey::TYPE);
  if (type == NetServerType::GATE) OnGateHandshake(message);
  if (type == NetServerType::CONNECTOR) OnConnectorHandshake(message);
}

void NetBehaviour::OnGateHandshake(const NetMessage& message) {
  if (!Proceeds(message, OnError::StopWithTip)) return Gate().Disconnect();
  Gate().LoginStep = ELoginStep::Handshake;
  Gate().Request(NetRoute::GATE_QUERY_ENTRY, JsonObject().Add(NetKey::USER_ID, model::Login().UserID),
                 "OnQueryConnector");
}

void NetBehaviour::OnQueryConnector(const NetMessage& message) {
  HOOK(&NetBehaviour::OnQueryConnector, this, message);
  if (!message.OK()) return;
  Gate().Disconnect();
  const JsonObject& entry = message.response;
  const ServerAddress address{entry.Get<std::string>(NetKey::HOST), entry.Get<int>(NetKey::PORT),
                              entry.Get<std::string>(NetKey::HTTP_HOST), entry.Get<int>(NetKey::HTTP_PORT)};
  GameServer().Address() = address;
  ConnectConnector();
}

void NetBehaviour::ConnectConnector() {
  HOOK(&NetBehaviour::ConnectConnector, this);
  NetClient& client = GameServer();
  signingIn_ = true;
  client.Connect(client.GameServerHost, client.GameServerPort, ConnectorUser(), "OnNetHandShake");
}

void NetBehaviour::OnConnectorHandshake(const NetMessage& message) {
  if (signedIn_ && message.code == kKeyNoLongerFits) {  // the key will not fit at the next attempt either
    GameServer().Disconnect();
    return HandleKick(message.code);
  }
  const bool asks = WithoutALine() == NoLine::AsksToSignIn;
  if (!Proceeds(message, asks ? OnError::StopWithTip : OnError::Silent)) {
    const ServerAddress address = GameServer().Address();
    GameServer().Disconnect();
    if (!signedIn_) return;
    GameServer().Address() = address;
    return ScheduleReconnect();
  }
  RegisterGameServerPushRoute();
  const LoginInfo& login = model::Login();
  JsonObject body;
  body.Add(NetKey::USER_ID, login.UserID).Add(NetKey::TOKEN, login.Token).Add(NetKey::NICKNAME, login.Nickname);
  GameServer().LoginStep = ELoginStep::Handshake;
  GameServer().Request(NetRoute::CONNECTOR_LOGIN, WithVersions(body), "OnConnectorLogin");
}

void NetBehaviour::OnConnectorLogin(const NetMessage& message) {
  HOOK(&NetBehaviour::OnConnectorLogin, this, message);
  if (!message.OK()) {
    StopReconnecting();
    GameServer().Disconnect();
    return end_.Offer(message.code, [] { Application().ReLaunch(); });
  }
  nextAttempt_.Stop();
  signingIn_ = false;
  signedIn_ = true;
  end_.Forget();
  tryingAgain_.Hide();
  GameServer().LoginStep = ELoginStep::Login;
  GameServer().Request(NetRoute::GET_USER_INFO, JsonObject().Add("isEnterBase", 1), "OnGetUserInfo");
}

void NetBehaviour::OnGetUserInfo(const NetMessage& message) {
  HOOK(&NetBehaviour::OnGetUserInfo, this, message);
  retry = 0;  // not before the user info, so that a line that always breaks just after the login uses up the attempts
  if (!message.OK()) return;
  const JsonObject& reply = message.response;
  model::Mail().Forget();  // a mail claimed in an answer that was lost is not among the mails that follow
  PlayerInfo& player = model::Player();
  player.UpdateUserInfo(reply);
  player.UpdateUserInfo(reply.As<UserInfo>());
  if (auto resource = reply.Object("resource")) player.UpdateAssestsData(*resource);
  reply.Take("login", player.loginDays);
  reply.Take("guides", player.teachGuides);
  player.sellsPb = reply.Get<int>("sellsPb") == 1;
}

// PushEnd is the last message of the burst that follows the user info. The motel waits for it before it places the
// buildings.
void NetBehaviour::PushEnd(const NetMessage& message) {
  HOOK(&NetBehaviour::PushEnd, this, message);
  if (!Proceeds(message, OnError::StopWithTip)) return;
  model::Buildings().allBuildingsLoaded = true;
  ++bursts_;
  for (const NetMessage& lost : std::exchange(unanswered_, {}))
    if (const NetHandler makeUp = FindLossHandler(lost.callbackName)) Guarded(lost.callbackName, [&] { makeUp(lost); });
}

void NetBehaviour::OnNetStateChanged(const NetMessage& message) {
  HOOK(&NetBehaviour::OnNetStateChanged, this, message);
  // The login window reports a loss before the first sign-in.
  if (message.clientType != NetClientType::GameServer || !signedIn_) return;
  if (!NetClient::IsLoss(message)) return;
  model::Player().lineIsLost = true;
  if (int reason = 0; NetClient::IsKick(message, reason))
    HandleKick(reason);
  else
    ScheduleReconnect();
}

int NetBehaviour::GetReconnectWaitTime() const {
  HOOK(&NetBehaviour::GetReconnectWaitTime, this);
  return (std::min(retry, MAX_RETRY) + 1) * RETRY_WAIT;
}

void NetBehaviour::ScheduleReconnect() {
  if (retry > MAX_RETRY && WithoutALine() == NoLine::AsksToSignIn) {
    StopReconnecting();
    return end_.Offer(NetCode::LINE_LOST, [] { Application().ReLogin(); });
  }
  // The notice appears only after the first attempt has failed.
  if (retry > 0 && WithoutALine() != NoLine::GoesUnnoticed) tryingAgain_.Show(Owner(), WhatALostLineMeans());
  if (!nextAttempt_.IsRunning()) nextAttempt_ = Run(ReconnectAfter(float(GetReconnectWaitTime())));
}

// ReconnectAfter counts real seconds, because the game's time may stand still while the game is in the background.
Routine NetBehaviour::ReconnectAfter(float seconds) {
  AWAIT(RealSeconds(seconds));
  Reconnect();
}

// TryOnceMoreIfSafe is called in each frame once the attempts are used up. When the hero has left the danger, or the
// lesson is over, it reconnects at once, so that the player learns without a wait whether there is a line.
void NetBehaviour::TryOnceMoreIfSafe() {
  if (WithoutALine() != NoLine::AsksToSignIn || !nextAttempt_.IsRunning()) return;
  nextAttempt_.Stop();
  Reconnect();
}

void NetBehaviour::StopReconnecting() {
  tryingAgain_.Hide();
  nextAttempt_.Stop();
  retry = 0;
  signedIn_ = signingIn_ = false;
}

void NetBehaviour::Reconnect() {
  HOOK(&NetBehaviour::Reconnect, this);
  retry = std::min(retry, MAX_RETRY) + 1;
  ConnectConnector();
}

void NetBehaviour::ReportNoLine() {
  if (!end_.TellAgain()) Post(UIMsgBoxTip::Show, NetCode::LINE_LOST);
}

void NetBehaviour::HandleKick(int reason) {
  HOOK(&NetBehaviour::HandleKick, this, reason);
  StopReconnecting();
  GameServer().LoginStep = ELoginStep::NotLogin;  // or a return from the background would sign in again
  if (PerWorld<RelayClient>().IsConnected()) {
    model::Relay().isDisconnect = true;  // keeps the loss of the relay's line from being reported, too
    PerWorld<RelayClient>().Disconnect();
  }
  if (std::ranges::count(kTokenIsWorthless, reason)) {
    LocalStorage::GetInstance().SetValue(NetKey::TOKEN, "");
    LocalStorage::GetInstance().Write();
  }
  const bool leavesABag = AnswersFor(LevelScene::Here()).bag == BagThen::StaysHere;
  end_.Offer(leavesABag && reason == kSignedInElsewhere ? int(kTheBagWaitsHere) : reason, [] {
    model::Relay().Initialize();
    Application().ReLaunch();
  });
  if (end_.Waits()) Run(end_.InterruptOnceLoaded());
}

const bool kNetBehaviourConstants = script::Expose<&NetBehaviour::RETRY_WAIT, &NetBehaviour::MAX_RETRY>();
TYPES(NetBehaviour);

}  // namespace game
