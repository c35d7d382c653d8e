// LoginScene is where the player signs in. When the game server has sent the user info, the tutorial's steps that the
// player has finished decide which scene comes next.
#pragma once

#include "game/net/NetReceiver.h"
#include "game/scene/GameScene.h"

namespace game {

class LoginScene : public GameScene, public INetReceiver {
 public:
  FIELDS(LoginScene)

  // The finished steps of the tutorial that the user info names. Empty if it has no such list.
  static std::optional<std::vector<int>> GuidesIn(const JsonObject& userInfo);
  // The step of the tutorial (an Event_Teach) that follows the finished ones, and the scene in which a step is played.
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
