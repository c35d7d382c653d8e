// LobbyTest signs in and goes straight to the match lobby. Its screen can simulate lag on the relay's line.
#pragma once

#include "game/data/outings/RelayInfo.h"
#include "game/net/NetReceiver.h"
#include "game/scene/GameScene.h"

namespace game {

class LobbyTest : public GameScene, public INetReceiver {
 public:
  RelayInfo* relayInfo = nullptr;
  FIELDS(LobbyTest)

  void ExitScene() override;
  void OnCreated() override;
  void OnStarted() override;
  void OnNetMessage(const NetMessage& message) override;

 private:
  void OnGetUserInfo(const NetMessage& message);
};

}  // namespace game
