// The root's creation, and the set-up that the first game scene asks for.
#include "game/app/MainOthers.h"

#include "engine/core/Strings.h"
#include "game/Common.h"
#include "game/app/GameProcess.h"
#include "game/framework/CenterTimer.h"
#include "game/framework/ExceptionHandler.h"
#include "game/framework/Resources.h"

namespace game {
namespace {

constexpr float kPhysicsStep = 0.02f;

struct Root {
  std::unique_ptr<MainOthers> instance;
};

}  // namespace

MainOthers& MainOthers::Instance() {
  HOOK(&MainOthers::Instance);
  if (!PerWorld<Root>().instance) {
    Object* copy = Resources::LoadGO(kName);
    if (copy) copy->name = ReplaceAll(copy->name, "(Clone)", "");
    CreateInstance(copy);
  }
  return *PerWorld<Root>().instance;
}

void MainOthers::CreateInstance(Object* mainGO) {
  HOOK(&MainOthers::CreateInstance, mainGO);
  Object& object = mainGO ? *mainGO : Object::Create(kName);
  object.KeepAcrossScenes();
  PerWorld<Root>().instance = std::make_unique<MainOthers>();
  SetPathTools();
  Clock::SetTargetFrameRate(60);
  Clock::SetStepLength(kPhysicsStep);
  object.Add<GameProcess>();
  object.Add<CenterTimer>();
  object.Add<ExceptionHandler>();
  SetTimerActions();
}

void MainOthers::SetPathTools() {
  HOOK(&MainOthers::SetPathTools);
}

void MainOthers::SetTimerActions() {
  HOOK(&MainOthers::SetTimerActions);
}

void MainOthers::CanvasCheck() {
  HOOK(&MainOthers::CanvasCheck, this);
  if (windowFixed) return;
  windowFixed = true;
}

}  // namespace game
