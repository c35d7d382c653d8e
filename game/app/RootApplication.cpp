// RootApplication provides IApplication: it passes what the lower floors ask of the application on to the root and the
// process watcher.
#include "game/Common.h"
#include "game/app/GameProcess.h"
#include "game/app/MainOthers.h"
#include "game/core/Application.h"
#include "game/framework/Resources.h"
#include "game/framework/ui/UIWindows.h"

namespace game {
namespace {

// The launch scene makes the canvas. A scene that is started by itself needs one, too.
void EnsureCanvas() {
  Object* root = World::Current().FindByTag("MainCanvas") ? nullptr : Resources::LoadGO("UI/UIRoot");
  if (!root) return;
  root->name = "UIRoot";
  root->KeepAcrossScenes();
  UIWindows::FitUIManager();
}

struct RootApplication : IApplication {
  void EnsureRoot() override { MainOthers::Instance(); }
  void CanvasCheck() override {
    EnsureCanvas();
    MainOthers::Instance().CanvasCheck();
  }
  void ReLaunch() override { GameProcess::GameReLaunch(); }
  void ReLogin() override { GameProcess::GameReLogin(); }
};

}  // namespace

PROVIDES(IApplication, &PerWorld<RootApplication>());

}  // namespace game
