// Passes what the lower floors ask of the application on to its root and its process watcher.
#include "game/Common.h"
#include "game/app/GameProcess.h"
#include "game/app/MainOthers.h"
#include "game/core/Application.h"

namespace game {
namespace {

struct RootApplication : IApplication {
  void EnsureRoot() override { MainOthers::Instance(); }
  void CanvasCheck() override { MainOthers::Instance().CanvasCheck(); }
  void ReLaunch() override { GameProcess::GameReLaunch(); }
  void ReLogin() override { GameProcess::GameReLogin(); }
};

}  // namespace

PROVIDES(IApplication, &PerWorld<RootApplication>());

}  // namespace game
