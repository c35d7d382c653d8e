// The client of the room relay that matches are played over. There is no relay yet, so it is never in a room; the
// session and the scenes already ask.
#pragma once

#include <string>

namespace engine {

// One per world: PerWorld<RelayClient>().
class RelayClient {
 public:
  bool IsConnected() const { return false; }
  bool IsInRoom() const { return false; }
  bool LeaveRoom() { return false; }  // true if there was one to leave
  void Disconnect() {}

  // Where it would connect to; the sign-in says so.
  std::string serverHost;
  int serverPort = 0;
};

}  // namespace engine
