/*
 * Keeps one connection to the relay and turns its replies and pushes into listeners' callbacks.
 * Connect leads through Open, Greet and OnGreeted into the lobby, and successful room requests end
 * in EnterRoom. What the socket loop reports is queued by Post and run by Poll, so the loop's
 * thread does not change the client's state. Each queued piece carries a serial; Open and Lose
 * raise serial_, which makes Poll drop what belongs to an ended connection. Ask notes a handler in
 * unanswered_ under a new id, and Receive finds it by the reply's id.
 */
#include "engine/relay/RelayClient.h"

#include <algorithm>

#include "engine/core/Log.h"
#include "engine/scene/World.h"
#include "engine/socket/SocketLoop.h"

namespace engine {
namespace {

// During a match, the client must learn sooner than in the motel that its line is dead.
constexpr LineTimes kRelayTimes{.heartbeat = std::chrono::milliseconds(1000),
                                .silence = std::chrono::milliseconds(6000)};
constexpr std::chrono::milliseconds kRelayPatience{10000};
constexpr std::chrono::milliseconds kPingInterval{2000};

void Merge(json::object& properties, const json::object& changed) {
  for (const auto& [key, value] : changed) properties[key] = value;
}

json::object ObjectAt(const json::object& message, std::string_view key) {
  const json::value* value = message.if_contains(key);
  return value && value->is_object() ? value->get_object() : json::object{};
}

RelayPlayer ReadPlayer(const json::object& record) {
  return {JsonValue<int>(record, "actorNr"), JsonValue<std::string>(record, "nickname"),
          ObjectAt(record, "properties")};
}

}  // namespace

RelayClient::RelayClient() {
  World::Current().At(Stage::Background, {this, [this] { Poll(); }});
}

// The game may close in the middle of a match. No line may outlive its loop, so the loop stops first.
RelayClient::~RelayClient() {
  if (loop_) loop_->Stop();
  line_.reset();
}

void RelayClient::AddListener(RelayListener& listener) {
  listeners_.push_back(&listener);
}

void RelayClient::RemoveListener(RelayListener& listener) {
  std::erase(listeners_, &listener);
}

// Tell walks a copy of the list, because a listener may remove itself or another one.
template <class... P, class... A>
void RelayClient::Tell(void (RelayListener::*callback)(P...), const A&... arguments) {
  // A listener removed during the walk may be gone already, so it is looked up again before its
  // call. One added meanwhile hears only later news.
  for (RelayListener* listener : std::vector(listeners_))
    if (std::find(listeners_.begin(), listeners_.end(), listener) != listeners_.end())
      (listener->*callback)(arguments...);
}

void RelayClient::Connect(json::object user) {
  if (state != State::Disconnected) return;
  user_ = std::move(user);
  rejoining_.clear();
  Open();
}

void RelayClient::ReconnectAndRejoin() {
  if (state != State::Disconnected) return;
  // Lose keeps room_ and user_, so both still serve here. With no room entered before, the name is
  // empty and OnGreeted treats this as a plain connection.
  rejoining_ = room_.name;
  Open();
}

void RelayClient::Open() {
  state = State::Connecting;
  const uint64_t serial = ++serial_;
  if (!loop_) loop_ = std::make_unique<SocketLoop>(kRelayTimes);
  // The outer pointer is a slot that both threads hold: the task below fills it on the loop's
  // thread, and later tasks take the line out of it there.
  line_ = std::make_shared<std::shared_ptr<Line>>();
  loop_->Post([this, serial, held = line_, host = serverHost, port = serverPort] {
    const std::shared_ptr<Line> line = loop_->Connect(host, port);
    *held = line;
    line->opened = [this, serial] { Post(serial, [this] { Greet(); }); };
    line->received = [this, serial](Frame frame) {
      Post(serial, [this, frame = std::move(frame)] { Receive(frame); });
    };
    line->ended = [this, serial](LineEnd end, const std::string&) {
      const RelayCause cause = end == LineEnd::Silence ? RelayCause::Silence : RelayCause::LineLost;
      Post(serial, [this, cause] { Lose(state == State::Connecting ? RelayCause::Unreachable : cause); });
    };
  });
}

void RelayClient::Post(uint64_t serial, std::function<void()> work) {
  const std::lock_guard lock(mutex_);
  arrived_.emplace_back(serial, std::move(work));
}

void RelayClient::Poll() {
  std::vector<std::pair<uint64_t, std::function<void()>>> arrived;
  {
    const std::lock_guard lock(mutex_);
    // The swap keeps the lock short and lets the work itself call Post, which would otherwise lock
    // mutex_ a second time. What it posts waits for the next Poll.
    arrived.swap(arrived_);
  }
  for (const auto& [serial, work] : arrived) {
    // Tested for each piece, as one in the same batch may call Lose and so make the rest out of
    // date.
    if (serial != serial_) continue;
    try {
      work();
    } catch (const std::exception& error) {
      Log::Error("A message of the relay failed: {}", error.what());
    }
  }
}

void RelayClient::Send(Frame frame) {
  if (!line_) return;
  sent += int64_t(frame.body.size());
  loop_->Post([held = line_, frame = std::move(frame)] {
    if (*held) (*held)->Send(frame);
  });
}

void RelayClient::Ask(const char* request, json::object body, Answered answered) {
  const uint32_t id = ++lastId_;
  unanswered_[id] = answered;
  Send({FrameKind::Request, id, request, ToJsonText(body)});
  // The timer is not cancelled by an answer. It then finds its id gone from unanswered_ and does
  // nothing.
  loop_->After(kRelayPatience, [this, serial = serial_, id] { Post(serial, [this, id] { Expire(id); }); });
}

void RelayClient::Expire(uint32_t id) {
  if (unanswered_.contains(id)) Lose(RelayCause::Silence);
}

void RelayClient::Receive(const Frame& frame) {
  received += int64_t(frame.body.size());
  // A push without a name is an event: its id carries the code and its body stays unparsed, just
  // as Raise sends it.
  if (frame.kind == FrameKind::Push && frame.name.empty()) {
    if (IsInRoom()) OnEvent.Raise({int(frame.id), frame.body});
    return;
  }
  const std::optional<json::value> body = TryParseJson(frame.body);
  if (!body || !body->is_object()) return Lose(RelayCause::LineLost);
  if (frame.kind == FrameKind::Push) return OnPush(frame.name, body->get_object());
  // The entry leaves the map before its handler runs, so the handler may call Ask or Lose freely.
  // A reply with an unknown id is ignored.
  if (const auto question = unanswered_.extract(frame.id)) (this->*question.mapped())(body->get_object());
}

void RelayClient::Disconnect() {
  if (state == State::Disconnected) return;
  // The message must go out before Lose gives up line_. No handler is noted for its id, so a reply
  // would be ignored.
  Send({FrameKind::Request, ++lastId_, RelayWire::kLeave, "{}"});
  Lose(RelayCause::None);
}

// Lose posts the callbacks to the next frame, whether the relay or the game has ended the connection.
void RelayClient::Lose(RelayCause cause) {
  const bool connected = std::exchange(state, State::Disconnected) != State::Connecting;
  unanswered_.clear();
  if (line_) {
    loop_->Post([held = std::exchange(line_, nullptr)] {
      if (*held) (*held)->Close();
    });
  }
  // Raising the serial drops the connection's queued work; the callbacks carry the new one and so
  // pass Poll. A refused greeting comes here while still Connecting, so after
  // OnAuthenticationFailed the listeners hear OnFailedToConnect and then OnDisconnected.
  Post(++serial_, [this, cause, connected] {
    if (cause == RelayCause::ServerUserLimit)
      Tell(&RelayListener::OnUserLimitReached);
    else if (cause != RelayCause::None)
      Tell(connected ? &RelayListener::OnConnectionFail : &RelayListener::OnFailedToConnect, cause);
    Tell(&RelayListener::OnDisconnected);
  });
}

void RelayClient::Greet() {
  user_["nickname"] = nickname;
  const uint32_t id = ++lastId_;
  unanswered_[id] = &RelayClient::OnGreeted;
  Send({FrameKind::Handshake, id, "", ToJsonText(user_)});
  loop_->After(kRelayPatience, [this, serial = serial_, id] { Post(serial, [this, id] { Expire(id); }); });
}

void RelayClient::OnGreeted(const json::object& reply) {
  const int code = JsonValue<int>(reply, "code");
  if (code == RelayWire::kFull) return Lose(RelayCause::ServerUserLimit);
  if (code != RelayWire::kOk) {
    Tell(&RelayListener::OnAuthenticationFailed, JsonValue<std::string>(reply, "message"));
    return Lose(RelayCause::Refused);
  }
  state = State::InLobby;
  Ping();
  // While rejoining, OnConnectedToMaster is not told; the relay's answer leads to OnJoinedRoom or
  // OnJoinRoomFailed instead.
  if (const std::string room = std::exchange(rejoining_, ""); !room.empty())
    return Ask(RelayWire::kRejoin, {{"room", room}}, &RelayClient::OnRejoined);
  Tell(&RelayListener::OnConnectedToMaster);
}

void RelayClient::Ping() {
  pingSent_ = Clock::RealTime();
  Ask(RelayWire::kPing, {}, &RelayClient::OnPong);
}

void RelayClient::OnPong(const json::object&) {
  // A difference of 0.0625 seconds gives 62. The figure includes the reply's wait for Poll.
  roundTrip_ = int((Clock::RealTime() - pingSent_) * 1000);
  // The next ping starts only after this answer, so a connection has one at most under way.
  loop_->After(kPingInterval, [this, serial = serial_] { Post(serial, [this] { Ping(); }); });
}

void RelayClient::JoinRandomRoom(const std::string& lobby, const std::string& filter, int maxPlayers) {
  // Events of the last room must not be sent into a new one.
  lasting_.clear();
  Ask(RelayWire::kJoinAny,
      {{"lobby", lobby}, {"filter", filter}, {"maxPlayers", maxPlayers}, {"player", local_.properties}},
      &RelayClient::OnAnyJoined);
}

void RelayClient::CreateRoom(const std::string& name, const std::string& lobby, const RelayRoomOptions& options,
                             const json::object& properties) {
  lasting_.clear();
  Ask(RelayWire::kCreate,
      {{"name", name},
       {"lobby", lobby},
       {"options", WriteNested(options)},
       {"properties", properties},
       {"player", local_.properties}},
      &RelayClient::OnRoomCreated);
}

bool RelayClient::LeaveRoom() {
  if (!IsInRoom()) return false;
  // The state changes without waiting for a reply, so late pushes of the old room are dropped by
  // Receive and OnPush.
  state = State::InLobby;
  Send({FrameKind::Request, ++lastId_, RelayWire::kLeave, "{}"});
  return true;
}

void RelayClient::OnAnyJoined(const json::object& reply) {
  const int code = JsonValue<int>(reply, "code");
  if (code == RelayWire::kOk) return EnterRoom(reply);
  Tell(code == RelayWire::kNoSuchRoom ? &RelayListener::OnRandomJoinFailed : &RelayListener::OnJoinRoomFailed, code,
       JsonValue<std::string>(reply, "message"));
}

void RelayClient::OnRoomCreated(const json::object& reply) {
  const int code = JsonValue<int>(reply, "code");
  if (code != RelayWire::kOk)
    return Tell(&RelayListener::OnCreateRoomFailed, code, JsonValue<std::string>(reply, "message"));
  if (JsonValue<bool>(reply, "created")) Tell(&RelayListener::OnCreatedRoom);
  EnterRoom(reply);
}

void RelayClient::OnRejoined(const json::object& reply) {
  const int code = JsonValue<int>(reply, "code");
  if (code != RelayWire::kOk)
    return Tell(&RelayListener::OnJoinRoomFailed, code, JsonValue<std::string>(reply, "message"));
  EnterRoom(reply);
  SetProperties(json::object(local_.properties));  // the room has missed properties published meanwhile
  for (const auto& [code, content] : lasting_) Raise(code, content);
}

void RelayClient::EnterRoom(const json::object& reply) {
  room_ = {JsonValue<std::string>(reply, "room"), JsonValue<int>(reply, "maxPlayers"), ObjectAt(reply, "properties")};
  for (const json::value& record : reply.at("players").as_array())
    room_.players.push_back(ReadPlayer(record.as_object()));
  local_.actorNr = JsonValue<int>(reply, "actorNr");
  local_.nickname = nickname;
  // Set only once the whole reply has been read, since a malformed one throws before this and Poll
  // logs it. It comes before the listeners are told, so that they can call Raise at once.
  state = State::InRoom;
  Tell(&RelayListener::OnJoinedRoom);
}

RelayPlayer* RelayClient::FindPlayer(int actorNr) {
  const auto found = std::find_if(room_.players.begin(), room_.players.end(),
                                  [actorNr](const RelayPlayer& player) { return player.actorNr == actorNr; });
  return found == room_.players.end() ? nullptr : &*found;
}

void RelayClient::OnPush(const std::string& name, const json::object& body) {
  if (!IsInRoom()) return;
  const json::object changed = ObjectAt(body, "properties");
  if (name == RelayWire::kRoomProperties) {
    Merge(room_.properties, changed);
    return Tell(&RelayListener::OnRoomPropertiesChanged, changed);
  }
  const RelayPlayer meant = ReadPlayer(body);
  RelayPlayer* known = FindPlayer(meant.actorNr);
  // A second entry of a known player, or the leaving of an unknown one, changes nothing and is
  // told to nobody.
  if (name == RelayWire::kEntered && !known) {
    room_.players.push_back(meant);
    Tell(&RelayListener::OnPlayerConnected, meant);
  } else if (name == RelayWire::kGone && known) {
    // Copied because erase destroys what the pointer leads to. The pointer's distance from the
    // start is the player's index: the third player gives 2.
    const RelayPlayer gone = *known;
    room_.players.erase(room_.players.begin() + (known - room_.players.data()));
    Tell(&RelayListener::OnPlayerDisconnected, gone);
  } else if (name == RelayWire::kProperties && known) {
    Merge(known->properties, changed);
    Tell(&RelayListener::OnPlayerPropertiesChanged, RelayPlayer(*known), changed);
  }
}

void RelayClient::SetProperties(const json::object& changed) {
  Merge(local_.properties, changed);
  // Outside a room the properties wait in local_, and the next request to join or create takes
  // them along.
  if (!IsInRoom()) return;
  Send({FrameKind::Push, 0, RelayWire::kProperties, ToJsonText(changed)});
  if (RelayPlayer* self = FindPlayer(local_.actorNr)) Merge(self->properties, changed);
  Tell(&RelayListener::OnPlayerPropertiesChanged, local_, changed);
}

void RelayClient::Raise(int code, std::string content) {
  if (IsInRoom()) Send({FrameKind::Push, uint32_t(code), "", std::move(content)});
}

void RelayClient::RaiseSurely(int code, std::string content) {
  // Stored even outside a room. OnRejoined sends the whole list again, so the relay may get an
  // event twice; JoinRandomRoom and CreateRoom empty it.
  lasting_.emplace_back(code, content);
  Raise(code, std::move(content));
}

}  // namespace engine
