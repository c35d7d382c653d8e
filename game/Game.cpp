#include "game/Game.h"

#include "engine/scene/Scenes.h"
#include "engine/scene/World.h"
#include "engine/ui/text/SmallPrint.h"
#include "game/Common.h"
#include "game/app/SceneHelper.h"
#include "game/bundles/BundleSource.h"
#include "game/bundles/LocalManager.h"
#include "game/core/GlobalConfig.h"
#include "game/core/LevelScene.h"
#include "game/core/Logger.h"
#include "game/data/Model.h"
#include "game/data/player/PlayerInfo.h"
#include "game/menus/Quit.h"
#include "game/scriptframe/Story.h"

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

// QuitAtDeadEnd ends the game if the launch scene or the login scene has no scene object, because only that object
// leads on to the next scene.
void QuitAtDeadEnd(const std::string& scene) {
  if ((scene == "LaunchScene" || scene == "GameLoginScene") && !LevelScene::scene())
    World::Current().RequestQuit(EXIT_FAILURE);
}

}  // namespace

void Start(const StartOptions& options) {
  // The script framework's errors go to the report server and not to the log, so they are also printed for players with
  // a console.
  Logger::Reported().Add([](const std::string& text) { fmt::print(stderr, "reported: {}\n", text); });
  if (GlobalConfig::IsOnPhone()) PerWorld<ui::SmallPrint>().size = ui::SmallPrint::kOnPhones;
  if (!options.language.empty()) ChooseLanguage(options.language);
  if (!options.script.empty()) PerWorld<ToldStory>().routine = scriptframe::RunStory(options.script);
  MountShippedBundles();
  Scenes::Loaded().Add(Act<&QuitAtDeadEnd>());
  if (!Scenes::Load("LaunchScene")) World::Current().RequestQuit(EXIT_FAILURE);
}

void ChooseLanguage(const std::string& choice) {
  LocalManager::Choose(LanguageCode(choice));
}

void Close() {
  IsLoading() ? World::Current().RequestQuit() : QuitByTheCross();  // the loading screen would hide its question
}

bool IsLoading() {
  const SceneHelper* loader = SceneHelper::Existing();
  return loader && (loader->IsSwitching() || (LevelScene::scene() && !model::Player().loadIsDone));
}

bool IsScriptUnfinished() {
  return PerWorld<ToldStory>().routine.IsRunning();
}

}  // namespace game
