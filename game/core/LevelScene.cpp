// The life of a LevelScene: created, prepared, entered, left, destroyed.
#include "game/core/LevelScene.h"

#include "game/Common.h"
#include "game/core/Logger.h"
#include "game/core/Provided.h"

namespace game {
namespace {

// The scene and its id are kept apart because they change at different times: ExitScene marks the
// id as left while the scene object can still exist.
struct Current {
  Ref<LevelScene> scene;
  int id = 0;
};

}  // namespace

LevelScene* LevelScene::scene() {
  HOOK(&LevelScene::scene);
  return PerWorld<Current>().scene.Get();
}

void LevelScene::set_scene(LevelScene* value) {
  HOOK(&LevelScene::set_scene, value);
  PerWorld<Current>().scene = value;
}

Doing LevelScene::Now() const {
  HOOK(&LevelScene::Now, this);
  return Doing::Between;
}

Doing LevelScene::Here() {
  HOOK(&LevelScene::Here);
  const LevelScene* here = scene();
  // A non-null scene is not enough, since the pointer stays set after ExitScene. The id shows
  // whether the scene has been left.
  return here && id() != kLeft ? here->Now() : Doing::Between;
}

int LevelScene::id() {
  HOOK(&LevelScene::id);
  return PerWorld<Current>().id;
}

void LevelScene::set_id(int value) {
  HOOK(&LevelScene::set_id, value);
  PerWorld<Current>().id = value;
}

ISceneModule* LevelScene::module(const std::string& name) const {
  HOOK(&LevelScene::module, this, name);
  return modules.Get(name).Get();
}

void LevelScene::Preload(const std::string& path, const std::string& res_type, int inst_count) {
  HOOK(&LevelScene::Preload, this, path, res_type, inst_count);
  // The count matters only for templates; for other types it is dropped and the type name is
  // stored instead.
  if (res_type == Object::kName)
    preload_prefab.Set(path, inst_count);
  else
    preload_resources.Set(path, res_type);
}

void LevelScene::EntryScene() {
  HOOK(&LevelScene::EntryScene, this);
  for (const Ref<ISceneModule>& each : modules.Values()) {
    // A module may have been destroyed while its entry remains, so each reference is tested.
    if (each) each->EntryScene();
  }
  // The loader hears that the scene is ready only after the modules have been entered.
  Provided<ISceneLoader>()->SceneReady(id());
}

void LevelScene::ToScene(int target_id) {
  HOOK(script::overload<void(int)>(&LevelScene::ToScene), this, target_id);
  if (target_id < 0) return Logger::LogError("target SceneID {0} is error!", target_id);
  if (target_id == id()) return;
  // A further call after leaving still asks the loader, with -1 as the current id, but must not
  // call Leave again, or the modules would hear a second exit.
  const bool alreadyLeft = id() == kLeft;
  if (Provided<ISceneLoader>()->LoadScene(id(), target_id) && !alreadyLeft) Leave();
}

void LevelScene::Leave() {
  ExitScene();
  PerWorld<SceneExits>().done.Raise();
}

void LevelScene::ExitScene() {
  HOOK(&LevelScene::ExitScene, this);
  // The id changes before the modules are told, so a module that asks Here during its exit already
  // gets Between.
  set_id(kLeft);
  for (const Ref<ISceneModule>& each : modules.Values()) {
    if (each) each->ExitScene();
  }
}

void LevelScene::OnCreated() {
  HOOK_OVER(&LevelScene::OnCreated, Component::OnCreated, this);
  set_scene(this);
  set_id(sceneID);
}

void LevelScene::OnStarted() {
  HOOK_OVER(&LevelScene::OnStarted, Component::OnStarted, this);
  Provided<ISceneLoader>()->Preload(preload_prefab, preload_resources, Act<&LevelScene::EntryScene>(this));
}

void LevelScene::OnDestroyed() {
  HOOK_OVER(&LevelScene::OnDestroyed, Component::OnDestroyed, this);
  // After an ordinary change of scene the ids differ, for example 11 here against -1 or the next
  // scene's id, and there is nothing left to do. They match when the object is destroyed while
  // still current, and then the exit has to happen here.
  if (sceneID != id()) return;
  Leave();
  Provided<ISceneLoader>()->UnloadScene();
}

// OnQuitting changes `sceneID`, so that OnDestroyed, which follows, does not count as leaving the scene.
void LevelScene::OnQuitting() {
  HOOK_OVER(&LevelScene::OnQuitting, Component::OnQuitting, this);
  // One less than the current id can never equal it: 11 becomes 10, and even -1 becomes -2.
  sceneID = id() - 1;
}

TYPES(LevelScene, Doing);
LIVE_FIELDS(LevelScene, modules);

}  // namespace game
