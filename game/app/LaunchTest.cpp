/*
 * Starts the game without an update check: creation sets the address and brings up the managers
 * and the root, then the start initialises the bundles and LocalManager in turn and switches to
 * the login scene. The object outlives that switch because the scene loader reports to it. The
 * loading window opens when the old scene is unloaded, follows the progress through the shared
 * model, and closes when the new scene is loaded. After that the object destroys itself.
 */
#include "game/app/LaunchTest.h"

#include "game/Common.h"
#include "game/app/MainOthers.h"
#include "game/app/SceneHelper.h"
#include "game/bundles/AssetBundleManager.h"
#include "game/bundles/LocalManager.h"
#include "game/core/URLSetting.h"
#include "game/framework/ui/UIWindows.h"
#include "game/scriptframe/TimerManager.h"
#include "game/scriptframe/ui/UIManager.h"

namespace game {
namespace {

constexpr const char* kUpdateCheck = "/dir/update/check/v2";
constexpr const char* kLoadingView = "UILoading";

scriptframe::UIManager& ScriptWindows() {
  return scriptframe::UIManager::Instance();
}

}  // namespace

void LaunchTest::OnCreated() {
  HOOK_OVER(&LaunchTest::OnCreated, LevelScene::OnCreated, this);
  LevelScene::OnCreated();
  LocalManager::Default("ZH_CN");
  URLSetting::Get().START_UP_URL = server + kUpdateCheck;
  ScriptWindows().Resolution = {1920, 1080};
  ScriptWindows().FixedResolution = true;
  scriptframe::TimerManager::Instance().Startup();
  ScriptWindows().Startup();
  MainOthers::CreateInstance();
  UIWindows::FitUIManager();
}

void LaunchTest::OnStarted() {
  HOOK_OVER(&LaunchTest::OnStarted, LevelScene::OnStarted, this);
  Run(Launch());
}

Routine LaunchTest::Launch() {
  HOOK_ROUTINE(&LaunchTest::Launch, this);
  AWAIT(AssetBundleManager::Instance().Initialize());
  AWAIT(LocalManager::Instance().Initialize());
  Owner().KeepAcrossScenes();  // until the login scene exists
  SceneHelper& loader = SceneHelper::Instance();
  // All three subscriptions come before ToScene, so that no report of the switch is missed.
  loader.sceneUnloaded.Add(Act<&LaunchTest::BeginLoading>(this));
  loader.loadProgress.Add(Act<&LaunchTest::ShowProgress>(this));
  loader.sceneLoaded.Add(Act<&LaunchTest::EndLoading>(this));
  ToScene(GameSceneID::Login);
}

void LaunchTest::BeginLoading(int, int) {
  ScriptWindows().OpenWindow(kLoadingView);
  const scriptframe::UIWindow* window = ScriptWindows().GetWindow(kLoadingView);
  // The model stays null if the window is missing or has a model of another type; ShowProgress
  // then does nothing.
  model = window ? dynamic_cast<scriptframe::UILoadingModel*>(window->Model.Get()) : nullptr;
}

void LaunchTest::ShowProgress(float share) {
  if (model) model->value = share;
}

void LaunchTest::EndLoading(int) {
  model = nullptr;
  ScriptWindows().DestroyWindow(kLoadingView, false);
  Destroy(&Owner());
}

TYPES(LaunchTest);
LIVE_FIELDS(LaunchTest, model);

}  // namespace game
