// LoginScene is where the player signs in. When the game server has sent the user info, the guides (Event_Teach) that
// the player has finished decide which scene comes next.
#pragma once

#include "game/net/NetReceiver.h"
#include "game/scene/GameScene.h"

namespace game {

class LoginScene : public GameScene, public INetReceiver {
 public:
  FIELDS(LoginScene)

  // GuidesIn returns the finished guides that the user info names. It returns nothing if the user info has no such
  // list.
  static std::optional<std::vector<int>> GuidesIn(const JsonObject& userInfo);
  // NextGuide returns the guide that follows the finished ones, and SceneOfGuide the scene in which a guide is played.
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
