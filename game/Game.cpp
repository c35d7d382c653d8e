#include "game/Game.h"

#include "engine/scene/Scenes.h"
#include "engine/scene/World.h"
#include "game/Common.h"
#include "game/account/AccountTypes.h"
#include "game/app/AppTypes.h"
#include "game/app/LevelScene.h"
#include "game/app/scriptframe/LocalManager.h"
#include "game/app/scriptframe/Logger.h"
#include "game/app/scriptframe/ScriptFrameTypes.h"
#include "game/app/scriptframe/Story.h"
#include "game/base/hud/HudTypes.h"
#include "game/base/scene/BuildScene.h"
#include "game/base/scenery/SceneryTypes.h"
#include "game/data/ModelTypes.h"
#include "game/data/tables/StaticData.h"
#include "game/framework/ui/WindowTypes.h"
#include "game/input/InputTypes.h"
#include "game/input/scene/SceneInput.h"
#include "game/maps/grid/SceneMap.h"
#include "game/net/NetTypes.h"
#include "game/update/UpdateTypes.h"
#include "game/update/bundles/BundleSource.h"

namespace game {
namespace {

struct ToldStory {
  RoutineHandle routine;
};

std::string LanguageCode(const std::string& choice) {
  if (choice == "en" || choice == "EN_US") return "EN_US";
  if (choice == "zh" || choice == "ZH_CN") return "ZH_CN";
  throw std::invalid_argument("there is no language " + choice);
}

// Only its scene object can lead on from a scene, and these two are the only way in.
void QuitAtDeadEnd(const std::string& scene) {
  if ((scene == "LaunchScene" || scene == "GameLoginScene") && !LevelScene::scene())
    World::Current().RequestQuit(EXIT_FAILURE);
}

}  // namespace

void RegisterGameTypes(TypeTable& types) {
  RegisterAppTypes(types);
  RegisterScriptFrameTypes(types);
  RegisterWindowTypes(types);
  RegisterTableTypes(types);
  RegisterModelTypes(types);
  RegisterNetTypes(types);
  RegisterUpdateTypes(types);
  RegisterInputTypes(types);
  RegisterSceneInputTypes(types);
  RegisterMapTypes(types);
  RegisterBaseTypes(types);
  RegisterHudTypes(types);
  RegisterAccountTypes(types);
  RegisterSceneryTypes(types);
}

void Start(const StartOptions& options) {
  // The script framework's errors go to the report server, not to the log; whoever has a console should see them too.
  Logger::Reported().Add([](const std::string& text) { fmt::print(stderr, "reported: {}\n", text); });
  if (!options.language.empty()) LocalManager::Choose(LanguageCode(options.language));
  if (!options.script.empty()) PerWorld<ToldStory>().routine = scriptframe::RunStory(options.script);
  MountShippedBundles();
  Scenes::Loaded().Add(Act<&QuitAtDeadEnd>());
  if (!Scenes::Load("LaunchScene")) World::Current().RequestQuit(EXIT_FAILURE);
}

bool IsScriptUnfinished() {
  return PerWorld<ToldStory>().routine.IsRunning();
}

}  // namespace game
