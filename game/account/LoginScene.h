// The scene in which the player signs in. Once the game server has said who he is, his finished guides decide where
// he goes.
#pragma once

#include "game/net/NetReceiver.h"
#include "game/scene/GameScene.h"

namespace game {

class LoginScene : public GameScene, public INetReceiver {
 public:
  FIELDS(LoginScene)

  // The finished steps of the tutorial that the server's word on a player names. None if it names none at all.
  static std::optional<std::vector<int>> GuidesIn(const JsonObject& userInfo);
  // The step of the tutorial (an Event_Teach) that follows these, and the scene in which a step is played.
  static int NextGuide(const std::vector<int>& finished);
  static GameSceneID SceneOfGuide(int guide);

  void LoadResult();
  void GoToNextScene(int gsid);
  Doing Now() const override;
  void ExitScene() override;

  void OnCreated() override;
  void OnStarted() override;
  void OnNetMessage(const NetMessage& message) override;

 private:
  void OnGetUserInfo(const NetMessage& message);
};

}  // namespace game
