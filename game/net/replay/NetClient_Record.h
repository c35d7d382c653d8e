// NetClient_Record is a client of the game server that records every message when the session takes it, and writes the
// recording to disk whenever the client is disconnected.
#pragma once

#include <chrono>

#include "game/net/NetClient.h"
#include "game/net/replay/NetMessage_Record.h"

namespace game {

class NetClient_Record : public NetClient {
 public:
  // ReplaceNet puts a new NetClient_Record in the place of the game server's client.
  static void ReplaceNet();

  NetClient_Record();

  std::optional<NetMessage> Dequeue() override;
  void Disconnect() override;

  FIELDS(NetClient_Record)

 private:
  // The times come from the system's clock. The world's clock stands still while the messages of a frame are taken, so
  // their order would be lost.
  std::chrono::steady_clock::time_point began_ = std::chrono::steady_clock::now();
  NetMessage_Record_List records_;
};

}  // namespace game
