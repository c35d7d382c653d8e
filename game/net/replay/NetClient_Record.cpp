#include "game/net/replay/NetClient_Record.h"

#include "game/Common.h"

namespace game {

void NetClient_Record::ReplaceNet() {
  HOOK(&NetClient_Record::ReplaceNet);
  Install(std::make_shared<NetClient_Record>());
}

NetClient_Record::NetClient_Record() : NetClient(NetClientType::GameServer, kStateHandler) {}

NetClient_Record::~NetClient_Record() {
  CloseSocket();
}

void NetClient_Record::Enqueue(NetMessage message) {
  std::lock_guard lock(messageLock_);
  if (message.callbackName != kStateHandler) {
    message.clientType = ClientType;
    NetMessage_Record record{.time = std::chrono::duration<float>(std::chrono::steady_clock::now() - began_).count()};
    record.Write(message);
    records_.Record(std::move(record));
  }
  NetClient::Enqueue(std::move(message));
}

void NetClient_Record::Disconnect() {
  HOOK_OVER(&NetClient_Record::Disconnect, NetClient::Disconnect, this);
  const auto alive = shared_from_this();
  NetClient::Disconnect();
  std::lock_guard lock(messageLock_);
  records_.Save();
}

TYPES(NetClient_Record);

}  // namespace game
