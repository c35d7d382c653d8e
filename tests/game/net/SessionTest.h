// SessionTest has a client and the real services on the loopback address. The world's clock stands still while a test
// waits for the line, so the session's delays can be checked to the frame on a machine of any load.
#pragma once

#include <thread>

#include "engine/core/Files.h"
#include "engine/socket/SocketClient.h"
#include "game/data/Model.h"
#include "game/data/buildings/BuildingsInfo.h"
#include "game/data/player/LoginInfo.h"
#include "game/framework/MessageIds.h"
#include "game/net/NetBehaviour.h"
#include "game/net/NetClient.h"
#include "services/Services.h"
#include "tests/support/Elsewhere.h"
#include "tests/support/PostedMessages.h"
#include "tests/support/engine/WorldTest.h"

namespace game {

// Listener notes the messages that a login window would get.
class Listener : public Component, public INetReceiver {
 public:
  void OnNetMessage(const NetMessage& message) override {
    heard.push_back(message);
    if (message.callbackName != NetClient::kStateHandler) return;
    const auto state = message.response.Get<SocketState>(NetKey::STATUS);
    if (state < SocketState::Disconnected) return;
    ++losses;
    lastLoss = state;
  }

  int Count(std::string_view handler) const {
    return static_cast<int>(std::ranges::count(heard, handler, &NetMessage::callbackName));
  }

  std::vector<NetMessage> heard;
  int losses = 0;
  SocketState lastLoss = SocketState::Closed;
  FIELDS(Listener)
};

class SessionTest : public WorldTest {
 protected:
  SessionTest() {
    Object& root = Object::Create("Root");
    root.KeepAcrossScenes();
    root.Add<CenterTimer>();
    listener = &root.Add<Listener>();
    here = &root.Add<Elsewhere>();
    NetClient::AddReceiver(root);
    const services::Login login = servers.SignIn("Ada");
    model::Login().UserID = login.userID;
    model::Login().Token = login.token;
  }

  static NetClient& GameServer() { return NetClient::GetInstance(NetClientType::GameServer); }

  [[nodiscard]] bool Settle(FunctionRef<bool()> condition) {
    const auto limit = std::chrono::steady_clock::now() + std::chrono::seconds(30);
    while (!condition()) {
      if (std::chrono::steady_clock::now() > limit) return false;
      std::this_thread::sleep_for(std::chrono::milliseconds(1));
      RunFrames(1, 0);
    }
    return true;
  }

  [[nodiscard]] bool Hears(std::string_view handler) {
    const int before = listener->Count(handler);
    return Settle([&] { return listener->Count(handler) > before; });
  }

  [[nodiscard]] bool HearsOfALoss() {
    const int before = listener->losses;
    return Settle([&] { return listener->losses > before; });
  }

  void KnockAtTheGate() {
    NetClient::GetInstance(NetClientType::Gate).Connect("127.0.0.1", servers.GatePort(), {}, "OnNetHandShake");
  }

  [[nodiscard]] bool SignIn() {
    KnockAtTheGate();
    return Hears("PushEnd");
  }

  services::Services servers{{.home = Files::Persistent(), .speed = 0, .firstMotel = "GrownMotel"}};
  PostedMessages boxes{{UIMsgBoxTip::Show, UIMsgBoxTip::ShowOK}};
  Ref<Listener> listener;
  Ref<Elsewhere> here;
};

}  // namespace game
