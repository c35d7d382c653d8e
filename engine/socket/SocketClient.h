// SocketClient is the client's end of a line with requests, replies and pushes. Its methods may be called from any
// thread. Its callbacks come on its own thread, and none comes once the destructor has returned.
#pragma once

#include <atomic>
#include <boost/json/fwd.hpp>
#include <functional>
#include <map>
#include <string>
#include <vector>

#include "engine/core/Type.h"
#include "engine/socket/SocketLoop.h"

namespace engine {

enum class SocketState { Closed, Connecting, Connected, Disconnected, Timeout, Error };
ENUM(SocketState, Closed, Connecting, Connected, Disconnected, Timeout, Error)

class SocketClient {
 public:
  using Callback = std::function<void(boost::json::object)>;
  using NamedCallback = std::function<void(const std::string& name, boost::json::object)>;
  using Patience = std::optional<std::chrono::milliseconds>;
  // Each loss of the line is reported once; Closed follows a Timeout. A kick is Disconnected with the reason
  // {"reason":code}.
  using StateCallback = std::function<void(SocketState, const std::string& reason)>;

  explicit SocketClient(StateCallback stateChanged, LineTimes times = {});
  ~SocketClient();

  SocketState State() const { return state_; }

  // Open starts a new line, without push listeners, and reports Connecting inside the call. It is ignored while a line
  // is open.
  void Open(const std::string& host, int port, std::function<void()> opened);
  // Handshake and Request return false, and are never answered, while the client is not connected. An answer that takes
  // longer than the patience ends the line with a Timeout, even if the server is otherwise alive.
  bool Handshake(const boost::json::object& user, Callback answered, Patience patience = {});
  bool Request(const std::string& route, const boost::json::object& body, Callback answered, Patience patience = {});
  // On adds a listener for as long as this line lasts. Each listener gets its own copy of the push.
  void On(const std::string& push, Callback listener);
  // OnEvery adds a listener for all pushes, whatever their names.
  void OnEvery(NamedCallback listener);
  // Disconnect sends what was requested so far, closes the line and reports Disconnected.
  void Disconnect(const std::string& reason);

 private:
  bool Ask(Frame frame, Callback answered, Patience patience);
  void Expire(uint32_t id);
  void Receive(const Frame& frame);
  void Lose(SocketState how, const std::string& reason);
  void Report(SocketState state, const std::string& reason);

  StateCallback stateChanged_;
  std::atomic<SocketState> state_ = SocketState::Closed;
  SocketLoop loop_;

  // Only the loop's thread uses these:
  std::shared_ptr<Line> line_;
  uint32_t lastId_ = 0;
  std::map<uint32_t, Callback> unanswered_;
  std::map<std::string, std::vector<Callback>> listeners_;
  NamedCallback everyPush_;
};

}  // namespace engine
