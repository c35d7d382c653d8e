// The client of the relay that matches are played over: it gets a player into a room, keeps what the room's players and
// the room itself publish, and carries events. There is one per world, PerWorld<RelayClient>(). Its callbacks come on
// the main thread, once a frame.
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
  std::vector<std::string> plugins{}, listed{};  // the properties that a filter can name
  FIELDS(RelayRoomOptions, maxPlayers, playerTtl, emptyRoomTtl, publishUserIds, plugins, listed)
};

struct RelayRoom {
  std::string name{};
  int maxPlayers = 0;
  json::object properties{};
  std::vector<RelayPlayer> players{};  // in the order of their coming
};

// Everything but the refusals is told to all listeners in the order in which they were added.
class RelayListener {
 public:
  virtual void OnConnectedToMaster() {}
  virtual void OnFailedToConnect(RelayCause) {}  // OnDisconnected follows
  virtual void OnConnectionFail(RelayCause) {}   // the same
  virtual void OnUserLimitReached() {}           // the same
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

  // An event that the relay has sent: its code and its content.
  using Event = std::pair<int, std::string>;

  RelayClient();
  ~RelayClient();

  void AddListener(RelayListener& listener);
  void RemoveListener(RelayListener& listener);

  bool IsConnected() const { return state == State::InLobby || state == State::InRoom; }
  bool IsInRoom() const { return state == State::InRoom; }

  // Ignored unless disconnected. The user is who the relay asks its authority about.
  void Connect(json::object user);
  // The relay is told, so it does not keep the place.
  void Disconnect();
  // The way back after a lost line, into the same place of the same room.
  void ReconnectAndRejoin();

  // A filter compares listed properties with whole numbers: "C0 = 18 AND C1 = 2".
  void JoinRandomRoom(const std::string& lobby, const std::string& filter, int maxPlayers);
  // Without a name the relay chooses one. A room that has the name already is joined instead.
  void CreateRoom(const std::string& name, const std::string& lobby, const RelayRoomOptions& options,
                  const json::object& properties);
  // True if there was one to leave.
  bool LeaveRoom();

  // What this player publishes. It is kept from room to room until it is cleared, which nobody is told.
  void SetProperties(const json::object& changed);
  void ClearProperties() { local_.properties.clear(); }
  // To the relay; only from within a room.
  void Raise(int code, std::string content);
  // For what the relay must hear, even if the line is lost or about to be: it is said again after each way back into
  // the room.
  void RaiseSurely(int code, std::string content);

  const RelayRoom& Room() const { return room_; }
  const RelayPlayer& LocalPlayer() const { return local_; }
  int RoundTripTime() const { return roundTrip_; }  // milliseconds

  State state = State::Disconnected;
  // Where it connects to; the sign-in says so.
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
  std::string rejoining_;       // the room's name, while the way leads back into it
  std::vector<Event> lasting_;  // what this room must hear
  int roundTrip_ = 0;
  double pingSent_ = 0;
  uint32_t lastId_ = 0;
  std::map<uint32_t, Answered> unanswered_;

  // The socket's thread hands over here. What belongs to an earlier line is dropped.
  std::mutex mutex_;
  std::vector<std::pair<uint64_t, std::function<void()>>> arrived_;
  uint64_t serial_ = 0;
  std::shared_ptr<std::shared_ptr<Line>> line_;  // the inner one belongs to the loop's thread
  std::unique_ptr<SocketLoop> loop_;             // the last member, so that its thread ends first
};

}  // namespace engine
