// LaunchLevel has the order of the start.
#include "game/app/LaunchLevel.h"

#include "engine/scene/Scenes.h"
#include "game/Common.h"
#include "game/app/MainOthers.h"
#include "game/app/SceneHelper.h"
#include "game/bundles/LocalManager.h"
#include "game/core/Logger.h"
#include "game/core/URLSetting.h"
#include "game/framework/ui/UIWindows.h"
#include "game/net/AppConfig.h"
#include "game/scriptframe/TimerManager.h"
#include "game/scriptframe/ui/UIManager.h"
#include "game/scriptframe/windows/Prompts.h"
#include "game/scriptframe/windows/UILaunch.h"
#include "game/update/updater/AssetBundleUpdater.h"

namespace game {
namespace {

using Windows = scriptframe::UIManager;

constexpr char kLaunchWindow[] = "UILaunch";
constexpr char kNoticeWindow[] = "UINoticeTip";

struct History {
  bool inited = false;
};

}  // namespace

bool LaunchLevel::inited() {
  HOOK(&LaunchLevel::inited);
  return PerWorld<History>().inited;
}

void LaunchLevel::OnCreated() {
  HOOK_OVER(&LaunchLevel::OnCreated, LevelScene::OnCreated, this);
  LevelScene::OnCreated();
  Destroy(reporter.Get());
  if (!inited()) {
    if (!Guarded("the start", [this] { StartManagers(); })) GiveUp();
    return;
  }

  // After a relaunch, the window root and the event system of the first start still exist, so the ones of this scene
  // are removed.
  for (Object* object : Scenes::RootObjects()) {
    if (object->name == "UIRoot" || object->name == "EventSystem") DestroyNow(object);
  }
}

void LaunchLevel::StartManagers() {
  LocalManager::Default("EN_US");
  URLSetting::Get().START_UP_URL = AppConfig::Current().urlRes;
  Windows::Instance().Resolution = {1920, 1080};
  Windows::Instance().FixedResolution = true;
  scriptframe::TimerManager::Instance().Startup();
  Windows::Instance().Startup();
  MainOthers::CreateInstance();
  UIWindows::FitUIManager();
}

// The scene loader reads the design tables. So on the first start LevelScene::OnStarted, which uses the loader, must
// not run before the update is done.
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
  Windows::Instance().OpenWindow(kLaunchWindow);
  AWAIT(Windows::Instance().WaitForViewCreated(kLaunchWindow));
  Follow(*updater);
  AWAIT(CheckUpdate(updater));
}

// The last step of the check starts the game's script and deletes the updater. An error that is reported in the same
// frame comes from the script.
Routine LaunchLevel::CheckUpdate(Ref<AssetBundleUpdater> updater) {
  HOOK_ROUTINE(&LaunchLevel::CheckUpdate, this, updater);
  int64_t lastFailure = -1;
  const Subscription watch =
      Logger::Reported().Subscribe([&](const std::string&) { lastFailure = Clock::FrameNumber(); });
  AWAIT(updater->CheckUpdate());
  const bool scriptsStarted = !AssetBundleUpdater::Existing();
  if (scriptsStarted && lastFailure == Clock::FrameNumber()) GoOnWithoutScripts();
}

// GoOnWithoutScripts is called when the game's script has failed and the error has been reported. The player can still
// sign in, if there is a login scene.
void LaunchLevel::GoOnWithoutScripts() {
  const SceneHelper& loader = SceneHelper::Instance();
  if (loader.IsSwitching()) return;
  if (Scenes::Exists(*loader.GetName(int(GameSceneID::Login))))
    ToScene(GameSceneID::Login);
  else
    GiveUp();
}

// GiveUp ends the game with the reason in the log, because otherwise the window would stay empty for ever.
void LaunchLevel::GiveUp() {
  SetEnabled(false);
  World::Current().RequestQuit(EXIT_FAILURE);
}

void LaunchLevel::Follow(AssetBundleUpdater& updater) {
  const scriptframe::UIWindow* window = Windows::Instance().GetWindow(kLaunchWindow);
  if (auto* model = window ? dynamic_cast<scriptframe::UILaunchModel*>(window->Model.Get()) : nullptr) {
    updater.Evt_status.Add(Act<&scriptframe::UILaunchModel::SetStatus>(model));
    updater.Evt_progress.Add({model, [model](float value) { model->value = value; }});
  }
  updater.Evt_tips = [self = Ref<LaunchLevel>(this)](int tips, std::string str) { return self->Evt_Tips(tips, str); };
  updater.Evt_download.Add(Act<&LaunchLevel::Evt_Download>(this));
}

Routine LaunchLevel::Evt_Tips(int tips, std::string str) {
  HOOK_ROUTINE(&LaunchLevel::Evt_Tips, this, tips, str);
  AWAIT(scriptframe::Prompts::Tip(tips, str));
  // Without a window the player cannot answer, so the pause keeps the retries apart.
  if (!Windows::Instance().GetWindow(kNoticeWindow, true)) AWAIT(RealSeconds(1));
}

void LaunchLevel::Evt_Download(bool success, Action<> act) {
  HOOK(&LaunchLevel::Evt_Download, this, success, act);
  scriptframe::Prompts::Download(success, act);
}

// The scene's id stays that of the launch scene until the next scene object is created.
void LaunchLevel::ExitScene() {
  HOOK_OVER(&LaunchLevel::ExitScene, LevelScene::ExitScene, this);
  PerWorld<History>().inited = true;
  Windows::Instance().DestroyWindow(kNoticeWindow, false);
  Windows::Instance().DestroyWindow(kLaunchWindow, false);
}

TYPES(LaunchLevel);

}  // namespace game
