#include "game/net/NetClient.h"

#include "engine/core/Json.h"
#include "engine/socket/SocketClient.h"
#include "engine/ui/events/Surprise.h"
#include "game/Common.h"
#include "game/net/AppConfig.h"
#include "game/net/NetBehaviour.h"
#include "game/net/NetChain.h"

namespace game {
namespace {

struct Clients {
  std::array<std::shared_ptr<NetClient>, 4> byType;
  Ref<Object> session;
  std::vector<Ref<Object>> receivers;

  std::shared_ptr<NetClient>& operator[](NetClientType type) { return byType.at(static_cast<size_t>(type)); }
};

// Requests to these routes get no LINE_LOST, because their handlers would take it for a refusal. NetBehaviour repeats
// the sign-in itself when the line is lost.
bool IsSignInRoute(std::string_view route) {
  return route == NetRoute::GATE_QUERY_ENTRY || route == NetRoute::CONNECTOR_LOGIN || route == NetRoute::GET_USER_INFO;
}

int CodeOf(JsonObject& data) {
  data.Raw().emplace(NetKey::CODE, NetCode::OK);
  int code = NetCode::ERROR;
  Guarded("the code of a reply", [&] { data.Take(NetKey::CODE, code); });
  return code;
}

std::shared_ptr<NetClient> GetInstance(NetClientType type, const std::string& netStateChanged) {
  return NetClient::GetInstance(type, netStateChanged).shared_from_this();
}

const bool kNetClientExposed = script::Expose<&GetInstance>("NetClient") &&
                               script::Expose<&NetClient::IsLogined, &NetClient::Enqueue, &NetMessage::OK>();

}  // namespace

NetClient& NetClient::GetInstance(NetClientType type, const std::string& netStateChanged) {
  HOOK(&NetClient::GetInstance, type, netStateChanged);
  Clients& clients = PerWorld<Clients>();
  if (!clients.session) {
    Object& session = Object::Create("NetObject");
    clients.session = &session;
    session.KeepAcrossScenes();
    session.Add<NetBehaviour>();
    // The session receives first, also before receivers left from an earlier session: they rely on what it puts into
    // the model.
    clients.receivers.insert(clients.receivers.begin(), &session);
  }
  if (!clients[type]) clients[type] = std::make_shared<NetClient>(type, netStateChanged);
  return *clients[type];
}

bool NetClient::IsHaveConnection(NetClientType type) {
  HOOK(&NetClient::IsHaveConnection, type);
  return PerWorld<Clients>()[type] != nullptr;
}

void NetClient::Install(std::shared_ptr<NetClient> client) {
  auto& place = PerWorld<Clients>()[client->ClientType];
  if (place) place->Forget();
  place = std::move(client);
}

void NetClient::Forget() {
  forgotten_ = true;
  CloseSocket();
  auto& place = PerWorld<Clients>()[ClientType];
  if (place.get() == this) place.reset();
}

void NetClient::Destroy() {
  HOOK(&NetClient::Destroy);
  Clients& clients = PerWorld<Clients>();
  Object* session = std::exchange(clients.session, nullptr).Get();
  if (session && !session->IsDoomed()) DestroyNow(session);
  RemoveReceiver();
  for (std::shared_ptr<NetClient> client : clients.byType) {
    if (!client) continue;
    client->Disconnect();
    client->Forget();
  }
}

void NetClient::AddReceiver(Object& receiver) {
  HOOK(&NetClient::AddReceiver, receiver);
  auto& receivers = PerWorld<Clients>().receivers;
  if (std::find(receivers.begin(), receivers.end(), &receiver) == receivers.end()) receivers.push_back(&receiver);
}

void NetClient::RemoveReceiver() {
  HOOK(&NetClient::RemoveReceiver);
  std::erase(PerWorld<Clients>().receivers, nullptr);
}

bool NetClient::IsLoss(const NetMessage& message) {
  const auto state = static_cast<SocketState>(message.response.Get<int>(NetKey::STATUS));
  return state == SocketState::Disconnected || state == SocketState::Timeout || state == SocketState::Error;
}

bool NetClient::IsKick(const NetMessage& message, int& kickReason) {
  HOOK(&NetClient::IsKick, message, kickReason);
  kickReason = 0;
  const json::value* text = message.response.Raw().if_contains(NetKey::REASON);
  auto kick = text && text->is_string() ? JsonObject::TryParse(text->get_string()) : std::nullopt;
  try {
    return kick && kick->Take(NetKey::REASON, kickReason);
  } catch (const std::exception&) {
    return false;
  }
}

int NetClient::CheckResponseCode(JsonObject& data) {
  HOOK(&NetClient::CheckResponseCode, data);
  return CodeOf(data);
}

NetClient::NetClient(NetClientType type) : ClientType(type) {}

NetClient::NetClient(NetClientType type, const std::string& netStateChanged) : ClientType(type) {
  HOOK_NEW(type, netStateChanged);
  socket_ = std::make_unique<SocketClient>([this, netStateChanged](SocketState state, const std::string& reason) {
    OnStateChanged(state, reason, netStateChanged);
  });
}

NetClient::~NetClient() {
  CloseSocket();
}

void NetClient::CloseSocket() {
  if (socket_) socket_->Disconnect("");
  socket_.reset();
}

SocketState NetClient::Status() const {
  HOOK(&NetClient::Status, this);
  return socket_ ? socket_->State() : SocketState::Closed;
}

void NetClient::Connect(const std::string& host, int port, const JsonObject& user, const std::string& netHandshake) {
  HOOK(&NetClient::Connect, this, host, port, user, netHandshake);
  if (!socket_ || Status() == SocketState::Connecting || Status() == SocketState::Connected) return;
  const auto answered = [this, netHandshake, isCausedByPlayer = ui::IsCausedByPlayer()](json::object answer) {
    Receive({.callbackName = netHandshake, .isCausedByPlayer = isCausedByPlayer}, JsonObject(std::move(answer)));
  };
  const auto patience = AppConfig::Current().signInPatience;
  socket_->Open(host, port, [socket = socket_.get(), user = user.Copy(), answered, patience] {
    socket->Handshake(user.Raw(), answered, patience);
  });
}

bool NetClient::Request(const std::string& route, const JsonObject& message, const std::string& callbackName) {
  HOOK(&NetClient::Request, this, route, message, callbackName);
  if (Status() != SocketState::Connected) return false;
  const uint64_t number = ++latestNumber_;
  {
    std::lock_guard lock(messageLock_);
    waiting_[number] = {.callbackName = callbackName,
                        .route = route,
                        .message = message.Copy(),
                        .number = number,
                        .isCausedByPlayer = ui::IsCausedByPlayer()};
  }
  const auto answered = [this, number](json::object reply) {
    const std::lock_guard lock(messageLock_);  // so that WaitingAt finds the request either in waiting_ or in messages_
    if (auto asked = TakeWaiting(number)) Receive(std::move(*asked), JsonObject(std::move(reply)));
  };
  SocketClient::Patience patience;
  if (IsSignInRoute(route)) patience = AppConfig::Current().signInPatience;
  // If the line breaks at this very moment, the number may already have been answered with LINE_LOST. That is the
  // request's one outcome, so Request returns true.
  return socket_->Request(route, message.Raw(), answered, patience) || !TakeWaiting(number);
}

void NetClient::On(const std::string& eventName, const std::string& callbackName) {
  HOOK_AS("NetClient.on", &NetClient::On, this, eventName, callbackName);
  if (!socket_) return;
  socket_->On(eventName, [this, handler = callbackName.empty() ? eventName : callbackName](json::object push) {
    Receive({.callbackName = handler}, JsonObject(std::move(push)));
  });
}

void NetClient::Disconnect() {
  HOOK(&NetClient::Disconnect, this);
  if (Status() == SocketState::Connected) Forget();
}

void NetClient::OnStateChanged(SocketState state, const std::string& reason, const std::string& handler) {
  // The waiting requests fail first and the state follows, so that the session's box about the loss covers their tips.
  if (state != SocketState::Connecting && state != SocketState::Connected) FailWaiting();
  NetMessage message{.callbackName = handler};
  message.response.Add(NetKey::STATUS, static_cast<int>(state)).Add(NetKey::REASON, reason);
  Enqueue(std::move(message));
}

void NetClient::Receive(NetMessage message, JsonObject response) {
  message.response = std::move(response);
  Queue({std::move(message), true});
}

std::optional<NetMessage> NetClient::TakeWaiting(uint64_t number) {
  std::lock_guard lock(messageLock_);
  auto entry = waiting_.extract(number);
  if (!entry) return std::nullopt;
  return std::move(entry.mapped());
}

void NetClient::FailWaiting() {
  std::lock_guard lock(messageLock_);
  for (auto& [number, asked] : std::exchange(waiting_, {})) {
    asked.isCausedByPlayer = false;  // LINE_LOST is no answer to the player's press
    if (!IsSignInRoute(asked.route)) Receive(asked, JsonObject().Add(NetKey::CODE, NetCode::LINE_LOST));
  }
}

void NetClient::Enqueue(NetMessage message) {
  Queue({std::move(message)});
}

void NetClient::Queue(Arrival arrival) {
  arrival.message.clientType = ClientType;
  std::lock_guard lock(messageLock_);
  messages_.push_back(std::move(arrival));
}

std::optional<NetClient::Arrival> NetClient::TakeOldest() {
  std::lock_guard lock(messageLock_);
  if (messages_.empty()) return std::nullopt;
  Arrival oldest = std::move(messages_.front());
  messages_.pop_front();
  return oldest;
}

std::optional<NetMessage> NetClient::Dequeue() {
  HOOK(&NetClient::Dequeue, this);
  std::optional<Arrival> oldest = TakeOldest();
  if (!oldest) return std::nullopt;
  NetMessage& message = oldest->message;
  const auto readCode = [&] { message.code = CheckResponseCode(message.response); };
  // CheckResponseCode is open to scripts. If a script's version throws, the message is kept and CodeOf reads the code.
  if (oldest->saysItsCode && !Guarded("CheckResponseCode", readCode)) message.code = CodeOf(message.response);
  return std::move(message);
}

int NetClient::MessageCount() const {
  HOOK(&NetClient::MessageCount, this);
  std::lock_guard lock(messageLock_);
  return static_cast<int>(messages_.size());
}

std::vector<NetMessage> NetClient::Messages() const {
  HOOK_AS("NetClient.get_Messages", &NetClient::Messages, this);
  std::lock_guard lock(messageLock_);
  std::vector<NetMessage> waiting;
  for (const Arrival& arrival : messages_) waiting.push_back(arrival.message);
  return waiting;
}

int NetClient::WaitingCount() const {
  HOOK(&NetClient::WaitingCount, this);
  std::lock_guard lock(messageLock_);
  return int(waiting_.size());
}

std::vector<JsonObject> NetClient::WaitingAt(std::string_view route) const {
  std::lock_guard lock(messageLock_);
  std::vector<JsonObject> bodies;
  for (const auto& [number, asked] : waiting_)
    if (asked.route == route) bodies.push_back(asked.message.Copy());
  for (const Arrival& answer : messages_)  // answers that no handler has seen yet
    if (answer.message.route == route) bodies.push_back(answer.message.message.Copy());
  return bodies;
}

void NetClient::BroadcastMessage() {
  HOOK(&NetClient::BroadcastMessage, this);
  const auto alive = shared_from_this();  // a handler may disconnect this client
  while (!forgotten_) {
    std::optional<NetMessage> message = Dequeue();
    if (!message) return;
    Hand(*message);
  }
}

void NetClient::Hand(const NetMessage& message) const {
  HOOK(&NetClient::Hand, this, message);
  const ui::CausedByPlayer answering(message.isCausedByPlayer);
  const std::string& name = message.callbackName;
  if (name.starts_with(NetChain::header)) {
    Guarded(name, [&] { NetChain::Response(ClientType, name, message); });
    return;
  }
  for (const Ref<Object>& object : std::vector(PerWorld<Clients>().receivers)) {
    if (!object) continue;
    for (INetReceiver* receiver : object->GetAll<INetReceiver>())
      Guarded(name, [&] { receiver->OnNetMessage(message); });
  }
}

TYPES(NetClient, ELoginStep);

}  // namespace game
