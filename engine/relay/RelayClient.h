// RelayClient is the client of the relay that matches are played over: it gets a player into a room, keeps what the
// room's players and the room itself publish, and carries events. There is one per world, PerWorld<RelayClient>(). Its
// callbacks come on the main thread, once a frame.
#pragma once

#include <map>
#include <mutex>
#include <string>
#include <vector>

#include "engine/core/Json.h"
#include "engine/core/Ref.h"
#include "engine/core/Signal.h"
#include "engine/relay/RelayWire.h"
#include "engine/socket/Frame.h"

namespace engine {

class Line;
class SocketLoop;

struct RelayPlayer {
  int actorNr = 0;
  std::string nickname{};
  json::object properties{};
};

struct RelayRoomOptions {
  int maxPlayers = 0;
  int playerTtl = 0, emptyRoomTtl = 0;  // milliseconds; -1 is for ever
  bool publishUserIds = false;
  std::vector<std::string> plugins{}, listed{};  // names of the properties that a filter can use
  FIELDS(RelayRoomOptions, maxPlayers, playerTtl, emptyRoomTtl, publishUserIds, plugins, listed)
};

struct RelayRoom {
  std::string name{};
  int maxPlayers = 0;
  json::object properties{};
  std::vector<RelayPlayer> players{};  // in the order in which they entered
};

// All listeners are told, in the order in which they were added.
class RelayListener {
 public:
  virtual void OnConnectedToMaster() {}
  virtual void OnFailedToConnect(RelayCause) {}  // OnDisconnected follows
  virtual void OnConnectionFail(RelayCause) {}   // OnDisconnected follows
  virtual void OnUserLimitReached() {}           // OnDisconnected follows
  virtual void OnAuthenticationFailed(const std::string& /*message*/) {}
  virtual void OnDisconnected() {}

  virtual void OnCreatedRoom() {}  // OnJoinedRoom follows
  virtual void OnCreateRoomFailed(int /*code*/, const std::string& /*message*/) {}
  virtual void OnJoinedRoom() {}
  virtual void OnJoinRoomFailed(int /*code*/, const std::string& /*message*/) {}
  virtual void OnRandomJoinFailed(int /*code*/, const std::string& /*message*/) {}

  virtual void OnPlayerConnected(const RelayPlayer&) {}
  virtual void OnPlayerDisconnected(const RelayPlayer&) {}
  virtual void OnPlayerPropertiesChanged(const RelayPlayer&, const json::object& /*changed*/) {}
  virtual void OnRoomPropertiesChanged(const json::object& /*changed*/) {}

 protected:
  ~RelayListener() = default;
};

class RelayClient : public Entry {
 public:
  enum class State { Disconnected, Connecting, InLobby, InRoom };

  // An Event is what the relay has sent: a code and a content.
  using Event = std::pair<int, std::string>;

  RelayClient();
  ~RelayClient();

  void AddListener(RelayListener& listener);
  void RemoveListener(RelayListener& listener);

  bool IsConnected() const { return state == State::InLobby || state == State::InRoom; }
  bool IsInRoom() const { return state == State::InRoom; }

  // Connect is ignored unless the client is disconnected. `user` is sent to the relay, which asks its authority about
  // that user.
  void Connect(json::object user);
  // Disconnect tells the relay, so the relay does not keep the player's place in the room.
  void Disconnect();
  // After a lost line, ReconnectAndRejoin leads back into the same place of the same room.
  void ReconnectAndRejoin();

  // A filter of JoinRandomRoom compares listed properties with whole numbers: "C0 = 18 AND C1 = 2".
  void JoinRandomRoom(const std::string& lobby, const std::string& filter, int maxPlayers);
  // Without a name for CreateRoom, the relay chooses one. If a room has the name already, the player joins it instead.
  void CreateRoom(const std::string& name, const std::string& lobby, const RelayRoomOptions& options,
                  const json::object& properties);
  // LeaveRoom returns false if the player is in no room.
  bool LeaveRoom();

  // SetProperties publishes properties of this player. They are kept from room to room until ClearProperties, which
  // tells nobody.
  void SetProperties(const json::object& changed);
  void ClearProperties() { local_.properties.clear(); }
  // Raise sends an event to the relay. It works only inside a room.
  void Raise(int code, std::string content);
  // RaiseSurely is for events that the relay must hear, even if the line is lost or about to be: they are sent again
  // after each return into the room.
  void RaiseSurely(int code, std::string content);

  const RelayRoom& Room() const { return room_; }
  const RelayPlayer& LocalPlayer() const { return local_; }
  int RoundTripTime() const { return roundTrip_; }  // milliseconds

  State state = State::Disconnected;
  // The sign-in tells the game the relay's host and port.
  std::string serverHost;
  int serverPort = 0;
  std::string nickname;
  int64_t received = 0, sent = 0;  // bytes of messages
  Signal<const Event&> OnEvent;

 private:
  using Answered = void (RelayClient::*)(const json::object& reply);

  void Open();
  void Post(uint64_t serial, std::function<void()> work);
  void Poll();
  void Ask(const char* request, json::object body, Answered answered);
  void Send(Frame frame);
  void Receive(const Frame& frame);
  void Expire(uint32_t id);
  void Lose(RelayCause cause);
  template <class... P, class... A>
  void Tell(void (RelayListener::*callback)(P...), const A&... arguments);

  void Greet();
  void Ping();
  void OnGreeted(const json::object& reply);
  void OnAnyJoined(const json::object& reply);
  void OnRoomCreated(const json::object& reply);
  void OnRejoined(const json::object& reply);
  void OnPong(const json::object& reply);
  void EnterRoom(const json::object& reply);
  void OnPush(const std::string& name, const json::object& body);
  RelayPlayer* FindPlayer(int actorNr);

  std::vector<RelayListener*> listeners_;
  RelayRoom room_;
  RelayPlayer local_;
  json::object user_;
  std::string rejoining_;       // the room's name, while the client reconnects to it
  std::vector<Event> lasting_;  // events that RaiseSurely sends again
  int roundTrip_ = 0;
  double pingSent_ = 0;
  uint32_t lastId_ = 0;
  std::map<uint32_t, Answered> unanswered_;

  // The socket's thread puts its messages here. Those of an earlier line are dropped.
  std::mutex mutex_;
  std::vector<std::pair<uint64_t, std::function<void()>>> arrived_;
  uint64_t serial_ = 0;
  std::shared_ptr<std::shared_ptr<Line>> line_;  // the inner one belongs to the loop's thread
  std::unique_ptr<SocketLoop> loop_;             // the last member, so that its thread ends first
};

}  // namespace engine
