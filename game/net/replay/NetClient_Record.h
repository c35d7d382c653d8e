// A client of the game server that notes everything it receives, and writes it down whenever it is disconnected.
#pragma once

#include <chrono>

#include "game/net/NetClient.h"
#include "game/net/replay/NetMessage_Record.h"

namespace game {

class NetClient_Record : public NetClient {
 public:
  // Puts a new one in the place of the game server's client.
  static void ReplaceNet();

  NetClient_Record();
  ~NetClient_Record() override;

  void Enqueue(NetMessage message) override;
  void Disconnect() override;

  FIELDS(NetClient_Record)

 private:
  // The system's clock, since the world's may be read on the main thread only.
  std::chrono::steady_clock::time_point began_ = std::chrono::steady_clock::now();
  NetMessage_Record_List records_;  // under the lock
};

}  // namespace game
