// The client's end of a request, reply and push line. Its methods may be called from any thread; its callbacks come on
// its own thread, and none comes once the destructor has returned.
#pragma once

#include <atomic>
#include <boost/json/fwd.hpp>
#include <functional>
#include <map>
#include <string>
#include <vector>

#include "engine/socket/SocketLoop.h"

namespace engine {

enum class SocketState { Closed, Connecting, Connected, Disconnected, Timeout, Error };

class SocketClient {
 public:
  using Callback = std::function<void(boost::json::object)>;
  using NamedCallback = std::function<void(const std::string& name, boost::json::object)>;
  using Patience = std::optional<std::chrono::milliseconds>;
  // Each loss is reported once; Closed follows a Timeout. A kick is Disconnected with the reason {"reason":code}.
  using StateCallback = std::function<void(SocketState, const std::string& reason)>;

  explicit SocketClient(StateCallback stateChanged, LineTimes times = {});
  ~SocketClient();

  SocketState State() const { return state_; }

  // Starts a new line, without push listeners, and reports Connecting inside the call. Ignored while one is open.
  void Open(const std::string& host, int port, std::function<void()> opened);
  // Both are false, and never answered, while not connected. An answer that takes longer than the patience ends the
  // line with a Timeout, however alive the server otherwise is.
  bool Handshake(const boost::json::object& user, Callback answered, Patience patience = {});
  bool Request(const std::string& route, const boost::json::object& body, Callback answered, Patience patience = {});
  // Listens for as long as this line lasts. Each listener gets its own copy of the push.
  void On(const std::string& push, Callback listener);
  // The same for all pushes, whatever their names.
  void OnEvery(NamedCallback listener);
  // Sends what was requested so far, closes and reports Disconnected.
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

  // The loop's thread alone touches these.
  std::shared_ptr<Line> line_;
  uint32_t lastId_ = 0;
  std::map<uint32_t, Callback> unanswered_;
  std::map<std::string, std::vector<Callback>> listeners_;
  NamedCallback everyPush_;
};

}  // namespace engine
