// A client of the game server that notes every message as the session takes it, and writes them down whenever it is
// disconnected.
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

  std::optional<NetMessage> Dequeue() override;
  void Disconnect() override;

  FIELDS(NetClient_Record)

 private:
  // The system's clock: the world's stands still while the messages of a frame are taken, and would lose their order.
  std::chrono::steady_clock::time_point began_ = std::chrono::steady_clock::now();
  NetMessage_Record_List records_;
};

}  // namespace game
