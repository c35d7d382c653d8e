// Passes what the lower floors ask of the application on to its root and its process watcher.
#include "game/Common.h"
#include "game/app/GameProcess.h"
#include "game/app/MainOthers.h"
#include "game/core/Application.h"
#include "game/framework/Resources.h"
#include "game/framework/ui/UIWindows.h"

namespace game {
namespace {

// A scene that is started by itself has not come through the launch scene, which makes the canvas.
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
