// What every game scene does on creation, entry and exit.
#include "game/app/GameScene.h"

#include "game/Common.h"
#include "game/framework/Face.h"

namespace game {

GameScene* GameScene::scene() {
  HOOK(&GameScene::scene);
  LevelScene* current = LevelScene::scene();
  auto* scene = dynamic_cast<GameScene*>(current);
  // No current scene is a normal case, as during a switch, and gives null, so callers have to
  // check. A current scene of another kind throws instead: LaunchLevel derives directly from
  // LevelScene, so asking during the launch scene ends here.
  if (current && !scene) throw std::logic_error("the current scene is no game scene");
  return scene;
}

GameSceneID GameScene::CurrentGSID() {
  HOOK(&GameScene::CurrentGSID);
  return GameSceneID(id());
}

GameSceneID GameScene::GSID() const {
  HOOK(&GameScene::GSID, this);
  return GameSceneID(id());
}

void GameScene::EntryScene() {
  HOOK_OVER(&GameScene::EntryScene, LevelScene::EntryScene, this);
  LevelScene::EntryScene();
}

void GameScene::ExitScene() {
  HOOK_OVER(&GameScene::ExitScene, LevelScene::ExitScene, this);
  LevelScene::ExitScene();
}

void GameScene::BackScene() {
  HOOK(&GameScene::BackScene, this);
}

std::vector<MsgId> GameScene::MessageID() const {
  HOOK(&GameScene::MessageID, this);
  return {};
}

void GameScene::Process(IMessage& message) {
  HOOK(&GameScene::Process, this, message);
}

void GameScene::OnCreated() {
  HOOK_OVER(&GameScene::OnCreated, LevelScene::OnCreated, this);
  LevelScene::OnCreated();
  // Registers this very object, so OnDestroyed has to take it back. A derived scene that overrides
  // either method must call this version to keep the pair complete.
  Face::facade().RegisterEvent(this);
}

void GameScene::OnDestroyed() {
  HOOK_OVER(&GameScene::OnDestroyed, LevelScene::OnDestroyed, this);
  LevelScene::OnDestroyed();
  Face::facade().RemoveEvent(this);
}

}  // namespace game
