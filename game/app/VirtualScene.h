// VirtualScene is an empty scene to wait in while the line to the game server is made anew. EntryScene does nothing
// there.
#pragma once

#include "game/net/NetReceiver.h"
#include "game/scene/GameScene.h"

namespace game {

class VirtualScene : public GameScene, public INetReceiver {
 public:
  FIELDS(VirtualScene)

  Doing Now() const override;
  void EntryScene() override;
  void OnStarted() override;
  void OnNetMessage(const NetMessage& message) override;
  void OnGetUserInfo(const NetMessage& message);

 private:
  engine::Routine SignInAgainOnceRead();
};

}  // namespace game
