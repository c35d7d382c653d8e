// The order of the start.
#include "game/app/LaunchLevel.h"

#include "engine/scene/Scenes.h"
#include "game/Common.h"
#include "game/app/MainOthers.h"
#include "game/app/scriptframe/LocalManager.h"
#include "game/app/scriptframe/ScriptManager.h"
#include "game/app/scriptframe/TimerManager.h"
#include "game/app/scriptframe/URLSetting.h"
#include "game/framework/ui/UIWindows.h"
#include "game/net/AppConfig.h"
#include "game/update/updater/AssetBundleUpdater.h"

namespace game {
namespace {

struct History {
  bool inited = false;
};

bool HasGameScript() {
  const script::Machine* machine = ScriptManager::Instance().GetLuaEnv();
  return machine && !machine->Global("GameMain").IsNil();
}

}  // namespace

bool LaunchLevel::inited() {
  return PerWorld<History>().inited;
}

void LaunchLevel::OnCreated() {
  HOOK_OVER(&LaunchLevel::OnCreated, LevelScene::OnCreated, this);
  LevelScene::OnCreated();
  Destroy(reporter.Get());
  if (!inited()) return StartManagers();

  // Those of the first start have been kept, and stay in use.
  for (Object* object : Scenes::RootObjects()) {
    if (object->name == "UIRoot" || object->name == "EventSystem") DestroyNow(object);
  }
}

void LaunchLevel::StartManagers() {
  LocalManager::Default("EN_US");
  URLSetting::Get().START_UP_URL = AppConfig::Current().urlRes;
  scriptframe::TimerManager::Instance().Startup();
  World::Current().FindByName("UIRoot")->KeepAcrossScenes();
  MainOthers::CreateInstance();
  UIWindows::FitUIManager();
}

// The scene loader reads the design tables, so the first start must not touch it before the update is done.
void LaunchLevel::OnStarted() {
  HOOK_OVER(&LaunchLevel::OnStarted, LevelScene::OnStarted, this);
  inited() ? LevelScene::OnStarted() : EntryScene();
}

void LaunchLevel::EntryScene() {
  HOOK_OVER(&LaunchLevel::EntryScene, LevelScene::EntryScene, this);
  if (inited()) LevelScene::EntryScene();
  Run(InitLaunch());
}

Routine LaunchLevel::InitLaunch() {
  HOOK_ROUTINE(&LaunchLevel::InitLaunch, this);
  const Ref<AssetBundleUpdater> updater = &AssetBundleUpdater::Instance();
  AWAIT(inited() ? updater->Restart() : updater->Startup());
  AWAIT(updater->CheckUpdate());

  // A game script that is missing or broken has been reported; the player can still sign in.
  if (!AssetBundleUpdater::Existing() && !HasGameScript()) ToScene(GameSceneID::Login);
}

// The id stays that of the launch scene until the next scene object is created.
void LaunchLevel::ExitScene() {
  HOOK_OVER(&LaunchLevel::ExitScene, LevelScene::ExitScene, this);
  PerWorld<History>().inited = true;
}

}  // namespace game
