// GameScene is the base of all scenes but the launch scene. It adds the bus, the modules "camera" and "input", the
// cursor and the player's loading flag.
#pragma once

#include "game/core/LevelScene.h"
#include "game/framework/EventBus.h"

namespace game {

class SceneCamera;
class SceneInput;

class GameScene : public LevelScene, public IEvent {
 public:
  int badageId = 1004;  // the item of the quick-use pill
  FIELDS(GameScene, badageId)

  // scene() is null between scenes, and throws while the launch scene is current.
  static GameScene* scene();

  template <class T>
  static T* Scene() {
    return dynamic_cast<T*>(scene());
  }

  static GameSceneID CurrentGSID();
  GameSceneID GSID() const;

  SceneCamera* camera() const;
  SceneInput* input() const;

  void EntryScene() override;
  void ExitScene() override;
  virtual void BackScene();

  // IsDangerous and LosesBagIfQuit look Now() up in the table of data/rules/Situations.h.
  bool IsDangerous() const;
  bool LosesBagIfQuit() const;

  std::vector<MsgId> MessageID() const override;
  void Process(IMessage& message) override;

  void OnCreated() override;
  void OnDestroyed() override;
};

}  // namespace game
