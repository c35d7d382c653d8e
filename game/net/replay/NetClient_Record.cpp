/*
 * Passes the game server's traffic on unchanged while keeping a copy of what the session dequeues.
 * The copies gather in memory, and Disconnect writes them out.
 */
#include "game/net/replay/NetClient_Record.h"

#include "game/Common.h"

namespace game {

void NetClient_Record::ReplaceNet() {
  HOOK(&NetClient_Record::ReplaceNet);
  Install(std::make_shared<NetClient_Record>());
}

NetClient_Record::NetClient_Record() : NetClient(NetClientType::GameServer, kStateHandler) {}

std::optional<NetMessage> NetClient_Record::Dequeue() {
  HOOK_OVER(&NetClient_Record::Dequeue, NetClient::Dequeue, this);
  std::optional<NetMessage> message = NetClient::Dequeue();
  // Messages for kStateHandler, the callback given to the constructor, reach the session but stay
  // out of the recording.
  if (!message || message->callbackName == kStateHandler) return message;
  Guarded("the recording", [&] {
    NetMessage_Record record{.time = std::chrono::duration<float>(std::chrono::steady_clock::now() - began_).count()};
    record.Write(*message);
    records_.Record(std::move(record));
  });
  return message;
}

void NetClient_Record::Disconnect() {
  HOOK_OVER(&NetClient_Record::Disconnect, NetClient::Disconnect, this);
  // Keeps this object alive until Save has run, even if the base Disconnect releases the last
  // other reference.
  const auto alive = shared_from_this();
  NetClient::Disconnect();
  records_.Save();
}

TYPES(NetClient_Record);

}  // namespace game
