// The client of the room relay that matches are played over. There is no relay yet, so nothing leads into a room; the
// session and the scenes already ask.
#pragma once

#include <string>

namespace engine {

// One per world: PerWorld<RelayClient>().
class RelayClient {
 public:
  enum class State { Disconnected, InLobby, InRoom };

  bool IsConnected() const { return state != State::Disconnected; }
  bool IsInRoom() const { return state == State::InRoom; }
  // True if there was one to leave.
  bool LeaveRoom() {
    if (!IsInRoom()) return false;
    state = State::InLobby;
    return true;
  }
  void Disconnect() { state = State::Disconnected; }

  State state = State::Disconnected;
  // Where it would connect to; the sign-in says so.
  std::string serverHost;
  int serverPort = 0;
};

}  // namespace engine
