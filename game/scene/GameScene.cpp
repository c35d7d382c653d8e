// What GameScene does on creation, entry and exit of every game scene.
#include "game/scene/GameScene.h"

#include "game/Common.h"
#include "game/data/Model.h"
#include "game/data/player/PlayerInfo.h"
#include "game/data/rules/Situations.h"
#include "game/framework/Face.h"
#include "game/input/UICursor.h"
#include "game/input/camera/SceneCamera.h"
#include "game/input/scene/SceneInput.h"

namespace game {

GameScene* GameScene::scene() {
  HOOK(&GameScene::scene);
  LevelScene* current = LevelScene::scene();
  auto* scene = dynamic_cast<GameScene*>(current);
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

SceneCamera* GameScene::camera() const {
  HOOK(&GameScene::camera, this);
  return Module<SceneCamera>("camera");
}

SceneInput* GameScene::input() const {
  HOOK(&GameScene::input, this);
  return Module<SceneInput>("input");
}

void GameScene::EntryScene() {
  HOOK_OVER(&GameScene::EntryScene, LevelScene::EntryScene, this);
  LevelScene::EntryScene();
  UICursor::SetCursor("Normal");
  model::Player().loadIsDone = true;
}

void GameScene::ExitScene() {
  HOOK_OVER(&GameScene::ExitScene, LevelScene::ExitScene, this);
  LevelScene::ExitScene();
  UICursor::SetCursor("Loading");
  model::Player().loadIsDone = false;
}

void GameScene::BackScene() {
  HOOK(&GameScene::BackScene, this);
}

bool GameScene::IsDangerous() const {
  HOOK(&GameScene::IsDangerous, this);
  return AnswersFor(Now()).isDangerous;
}

bool GameScene::LosesBagIfQuit() const {
  HOOK(&GameScene::LosesBagIfQuit, this);
  return AnswersFor(Now()).bag == BagThen::IsLost;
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
  Face::facade().RegisterEvent(this);
  modules.Set("camera", &Owner().Add<SceneCamera>());
  modules.Set("input", &Owner().Add<SceneInput>());
}

void GameScene::OnDestroyed() {
  HOOK_OVER(&GameScene::OnDestroyed, LevelScene::OnDestroyed, this);
  LevelScene::OnDestroyed();
  Face::facade().RemoveEvent(this);
}

TYPES(GameScene);

}  // namespace game
