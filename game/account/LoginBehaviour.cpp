#include "game/account/LoginBehaviour.h"

#include "engine/core/Format.h"
#include "engine/core/Seal.h"
#include "engine/relay/RelayClient.h"
#include "engine/ui/events/Surprise.h"
#include "game/account/Analytics.h"
#include "game/data/GameData.h"
#include "game/data/Model.h"
#include "game/data/local/LocalStorage.h"
#include "game/data/player/LoginInfo.h"
#include "game/data/player/PlayerInfo.h"
#include "game/data/tables/TxTExtensions.h"
#include "game/framework/MsgCenter.h"
#include "game/framework/ui/kit/Talk.h"
#include "game/net/AppConfig.h"
#include "game/net/NetBehaviour.h"
#include "game/net/NetClient.h"
#include "game/update/channels/ChannelManager.h"

namespace game {
namespace {

constexpr int kHttpOk = 200;
constexpr const char *kNamesake = "namesake", *kOwnMotel = "ownMotel";

struct Current {
  Ref<LoginBehaviour> instance;
};

std::string StoredToken() {
  return Unseal(LocalStorage::GetInstance().GetValue(NetKey::TOKEN, "")).value_or("");
}

void StoreToken(const std::string& token) {
  LocalStorage::GetInstance().SetValue(NetKey::TOKEN, Seal(token));
  LocalStorage::GetInstance().Write();
}

// AppQuery is the beginning of every query except the last.
Http::Form AppQuery() {
  const AppConfig& config = AppConfig::Current();
  return {{NetKey::APP_ID, config.appID}, {NetKey::CHANNEL_ID, std::to_string(int(config.channelID))}};
}

void AddLoginChannel(Http::Form& query) {
  query.emplace_back(NetKey::LOGIN_CHANNEL_ID, std::to_string(int(AppConfig::Current().loginChannelID)));
}

void AddVersions(Http::Form& query) {
  query.emplace_back(NetKey::APP_VERSION, ChannelManager::Instance().appVersion);
  query.emplace_back(NetKey::RES_VERSION, ChannelManager::Instance().resVersion);
}

void ReadAddress(const JsonObject& address, std::string& host, int& port) {
  host = address.Require<std::string>(NetKey::HOST);
  port = address.Require<int>(NetKey::PORT);
}

void ReadServerEntry(const JsonObject& server) {
  AppConfig& config = AppConfig::Current();
  config.serverID = server.Require<int>(NetKey::SERVER_ID);
  ReadAddress(server.RequireObject(NetKey::LOGIC), config.gateHost, config.gatePort);
  ReadAddress(server.RequireObject(NetKey::PVP), config.pvpHost, config.pvpPort);
  if (const auto chat = server.Object(NetKey::CHAT)) ReadAddress(*chat, config.chatHost, config.chatPort);
  config.urlFeedback = server.Get<std::string>(NetKey::URL_FEEDBACK);
}

void FreeButtons() {
  MsgCenter::SendMsgEasy(UILogin::LoginButton, true);
}

// An attempt that failed late may have left connections open and another player's motel loaded.
void ForgetEarlierTry() {
  const bool reachedTheServer = NetClient::IsHaveConnection(NetClientType::GameServer);
  NetClient::Destroy();
  if (!reachedTheServer) return;
  const LoginInfo login = model::Login();
  const bool sceneEntered = model::Player().loadIsDone;
  GameData::Clear(false);
  model::Login().Clone(login);
  model::Player().loadIsDone = sceneEntered;
}

void Refused(const NetMessage& message) {
  MsgCenter::SendMsgEasy(UIMsgBoxTip::Show, message.code);
  FreeButtons();
}

}  // namespace

LoginBehaviour* LoginBehaviour::Instance() {
  HOOK(&LoginBehaviour::Instance);
  return PerWorld<Current>().instance.Get();
}

void LoginBehaviour::OnCreated() {
  HOOK_OVER(&LoginBehaviour::OnCreated, Component::OnCreated, this);
  PerWorld<Current>().instance = this;
}

void LoginBehaviour::OnStarted() {
  HOOK_OVER(&LoginBehaviour::OnStarted, Component::OnStarted, this);
  NetClient::AddReceiver(Owner());
  const AppConfig& config = AppConfig::Current();
  if (config.channelID == Channel::Dev) return;
  PerWorld<Analytics>().appId = config.analyticsAppId;
  PerWorld<Analytics>().channelName = config.channelID == Channel::Google ? "GooglePlay" : EnumName(config.channelID);
}

void LoginBehaviour::OnSDKLoginSuccess(bool isLastLogin) {
  HOOK(&LoginBehaviour::OnSDKLoginSuccess, this, isLastLogin);
  ForgetEarlierTry();
  Begin([=, this] { return SendGetLogin(isLastLogin); });
}

void LoginBehaviour::OnSDKLoginFail() {
  HOOK(&LoginBehaviour::OnSDKLoginFail, this);
  FreeButtons();
}

void LoginBehaviour::CheckLastLogin() {
  HOOK(&LoginBehaviour::CheckLastLogin, this);
  if (StoredToken().empty()) return;
  MsgCenter::SendMsgEasy(UILogin::LoginButton, false);
  OnSDKLoginSuccess(true);
}

Routine LoginBehaviour::SendGetLogin(bool isLastLogin) {
  HOOK(&LoginBehaviour::SendGetLogin, this, isLastLogin);
  AppConfig::FollowSettings();
  Http::Form query = AppQuery();
  AddVersions(query);
  return Ask(Server::Directory, AppConfig::Current().UrlDirLogin(), query, [=, this](const JsonObject& reply) -> Next {
    const JsonObject server = reply.RequireObject(NetKey::SERVER);
    AppConfig& config = AppConfig::Current();
    config.urlLogin =
        Format(config.urlLogin_f2, server.Require<std::string>(NetKey::HOST), server.Require<int>(NetKey::PORT));
    if (!IsOpen(server)) return nullptr;
    return [=, this] { Begin([=, this] { return SendLogin(isLastLogin); }); };
  });
}

Routine LoginBehaviour::SendLogin(bool isLastLogin) {
  HOOK(&LoginBehaviour::SendLogin, this, isLastLogin);
  const LoginInfo& login = model::Login();
  Http::Form query = AppQuery();
  AddLoginChannel(query);
  if (isLastLogin) {
    query.emplace_back(NetKey::TOKEN, StoredToken());
  } else {
    query.insert(
        query.end(),
        {{NetKey::CODE, login.Code}, {NetKey::OPEN_ID, login.OpenID}, {"time", login.Time}, {"sign", login.Sign}});
    if (!login.Code.empty() && login.Code == nameOfOwnMotel_) query.emplace_back(kOwnMotel, "yes");
  }
  std::string url = AppConfig::Current().urlLogin;
  url.erase(url.find_last_not_of('/') + 1);
  return Ask(Server::Login, url + (isLastLogin ? "/last" : "/login"), query, [this](const JsonObject& reply) -> Next {
    model::Login().LoginID = reply.Require<std::string>(NetKey::LOGIN_ID);
    model::Login().Token = reply.Require<std::string>(NetKey::TOKEN);
    model::Login().Nickname = reply.Get<std::string>(NetKey::NICKNAME);
    return [this] { OnLoginSuccess(); };
  });
}

void LoginBehaviour::OnLoginSuccess() {
  HOOK(&LoginBehaviour::OnLoginSuccess, this);
  StoreToken(model::Login().Token);
  Begin([this] { return SendGetServers(); });
}

Routine LoginBehaviour::SendGetServers() {
  HOOK(&LoginBehaviour::SendGetServers, this);
  Http::Form query = AppQuery();
  AddLoginChannel(query);
  query.emplace_back(NetKey::LOGIN_ID, model::Login().LoginID);
  AddVersions(query);
  return Ask(Server::Directory, AppConfig::Current().UrlDirServers(), query, [this](const JsonObject& reply) -> Next {
    const std::vector<JsonObject> servers = reply.Objects(NetKey::SERVERS);
    if (servers.empty()) return [this] { OnLoginFail(TxTExtensions::txt(TxT::Login_FailedToConnectDirectory)); };
    ReadServerEntry(servers.front());
    if (!IsOpen(servers.front())) return nullptr;
    return [this] { Begin([this] { return SendGetUserServer(); }); };
  });
}

Routine LoginBehaviour::SendGetUserServer() {
  HOOK(&LoginBehaviour::SendGetUserServer, this);
  const AppConfig& config = AppConfig::Current();
  const Http::Form query{{NetKey::LOGIN_ID, model::Login().LoginID},
                         {NetKey::SERVER_ID, std::to_string(config.serverID)}};
  return Ask(Server::Login, config.urlLogin + "/userserver", query, [this](const JsonObject& reply) -> Next {
    model::Login().UserID = reply.Require<std::string>(NetKey::USER_ID);
    return [this] { OnGetServers(); };
  });
}

void LoginBehaviour::OnGetServers() {
  HOOK(&LoginBehaviour::OnGetServers, this);
  const AppConfig& config = AppConfig::Current();
  PerWorld<RelayClient>().serverHost = config.pvpHost;
  PerWorld<RelayClient>().serverPort = config.pvpPort;
  MsgCenter::SendMsgEasy(UILogin::ShowTip);

  const JsonObject user = NetBehaviour::WithVersions();
  NetClient::GetInstance(NetClientType::Gate).Connect(config.gateHost, config.gatePort, user, "OnNetHandShake");
}

void LoginBehaviour::OnLoginFail(const std::string& message) {
  HOOK(&LoginBehaviour::OnLoginFail, this, message);
  FreeButtons();
  MsgCenter::SendMsgEasy(UIMsgBoxTip::Show, message);
}

// The login server has found a name that differs from the new one only in capitals or full-width letters. The player is
// asked before a new motel is founded, because after such a slip the old motel would seem lost.
void LoginBehaviour::AskForOwnMotel(const std::string& namesake) {
  constexpr TxT kOwnMotel_f2{28110};
  FreeButtons();
  const std::string name = model::Login().Code;
  const Action<> found(this, [this, name] {
    nameOfOwnMotel_ = model::Login().Code = name;
    MsgCenter::SendMsgEasy(UILogin::LoginButton, false);
    OnSDKLoginSuccess(false);
  });
  kit::AskToCommit(TxTExtensions::txt_f(kOwnMotel_f2, namesake, name), found);
}

void LoginBehaviour::Begin(std::function<Routine()> step) {
  Run(Guard(std::move(step)));
}

Routine LoginBehaviour::Guard(std::function<Routine()> step) {
  constexpr TxT kBrokeOff{28111};
  try {
    AWAIT(step());
  } catch (const std::exception& error) {
    Log::Exception("the sign-in", error);
    OnLoginFail(TxTExtensions::txt(kBrokeOff));
  }
}

// Ask logs neither the address nor the answer, because both may hold the token.
Routine LoginBehaviour::Ask(Server server, std::string url, Http::Form query, Step read) {
  const bool isCausedByPlayer = ui::IsCausedByPlayer();
  const std::shared_ptr<HttpRequest> request = PerWorld<Http>().Get(url + '?' + Http::Encode(query));
  request->GiveUpAfter(AppConfig::Current().signInPatience);
  AWAIT(request);

  const ui::CausedByPlayer answering(isCausedByPlayer);
  const bool directory = server == Server::Directory;
  std::optional<Next> next;
  std::string failure =
      TxTExtensions::txt(directory ? TxT::Login_FailedToConnectDirectory : TxT::Login_FailedToConnectAuthentication);
  try {
    if (request->Succeeded() && request->StatusCode() == kHttpOk) {
      const JsonObject reply = JsonObject::Parse(request->Body());
      if (reply.Require<int>(NetKey::STATUS) == (directory ? NetCode::OK : NetCode::LOGIN_OK))
        next = read(reply);
      else if (const auto namesake = reply.Find<std::string>(kNamesake))
        next = [this, name = *namesake] { AskForOwnMotel(name); };
      else if (!directory)
        reply.Take(NetKey::MESSAGE, failure);
    } else {
      Log::Info("The sign-in failed: {}", request->Failure());
    }
  } catch (const std::exception&) {
    Log::Info("The sign-in failed: an answer is malformed");
  }
  if (!next) co_return OnLoginFail(failure);
  if (*next) (*next)();
}

bool LoginBehaviour::IsOpen(const JsonObject& server) {
  if (server.Get<int>(NetKey::STATUS) != ServerStatus::MAINTENANCE) return true;
  MsgCenter::SendMsgEasy(UIMsgBoxTip::Show, server.Get<std::string>(NetKey::MESSAGE));
  FreeButtons();
  return false;
}

void LoginBehaviour::OnNetMessage(const NetMessage& message) {
  Deliver(this, message,
          {{"OnNetHandShake", &LoginBehaviour::OnNetHandShake},
           {"OnQueryConnector", &LoginBehaviour::OnQueryConnector},
           {"OnConnectorLogin", &LoginBehaviour::OnConnectorLogin},
           {"OnGetUserInfo", &LoginBehaviour::OnGetUserInfo},
           {"OnNetStateChanged", &LoginBehaviour::OnNetStateChanged}});
}

// The session itself tells the player of a refused handshake and of a refused login, so the window only frees its
// buttons.
void LoginBehaviour::OnNetHandShake(const NetMessage& message) {
  if (!message.OK()) FreeButtons();
}

void LoginBehaviour::OnConnectorLogin(const NetMessage& message) {
  HOOK(&LoginBehaviour::OnConnectorLogin, this, message);
  if (!message.OK()) FreeButtons();
}

void LoginBehaviour::OnQueryConnector(const NetMessage& message) {
  HOOK(&LoginBehaviour::OnQueryConnector, this, message);
  if (!message.OK()) return Refused(message);
  if (!NetClient::IsHaveConnection(NetClientType::GameServer)) OnNetClientError();  // the gate gave no address
}

void LoginBehaviour::OnGetUserInfo(const NetMessage& message) {
  HOOK(&LoginBehaviour::OnGetUserInfo, this, message);
  if (!message.OK()) return Refused(message);
  if (AppConfig::Current().channelID == Channel::Dev) return;
  PerWorld<Analytics>().account = message.response.Get<std::string>(NetKey::USER_ID);
}

// Each of these changes of state is a loss, because the session closes the gate without a message.
void LoginBehaviour::OnNetStateChanged(const NetMessage& message) {
  HOOK(&LoginBehaviour::OnNetStateChanged, this, message);
  if (message.clientType != NetClientType::Gate && message.clientType != NetClientType::GameServer) return;
  if (NetClient::IsLoss(message)) OnNetClientError();
}

void LoginBehaviour::OnNetClientError() {
  HOOK(&LoginBehaviour::OnNetClientError, this);
  MsgCenter::SendMsgEasy(UIMsgBoxTip::Show, int{NetCode::LINE_LOST});
  FreeButtons();
}

TYPES(LoginBehaviour);

PROVIDES(ISdkLoginListener, LoginBehaviour::Instance());

}  // namespace game
