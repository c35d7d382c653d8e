// The steps of a switch from one scene to another.
#include "game/app/SceneHelper.h"

#include "engine/scene/Scenes.h"
#include "game/Common.h"
#include "game/core/LevelScene.h"
#include "game/core/Logger.h"
#include "game/core/Provided.h"
#include "game/core/SceneNames.h"
#include "game/data/tables/StaticData.h"
#include "game/data/tables/rows/Outings.h"
#include "game/framework/Resources.h"
#include "game/framework/tools/IEnumeratorExtentions.h"
#include "game/scriptframe/GameObjectPool.h"
#include "game/scriptframe/ResourcesManager.h"
#include "game/scriptframe/ScriptManager.h"
#include "game/scriptframe/ui/UIManager.h"

namespace game {
namespace {

using namespace scriptframe;

// How much of the progress bar each step takes.
constexpr int kReleaseSpan = 2;
constexpr int kLoadSpan = 25;
// The single points that a switch counts outside these two spans make 8, and 8 + 2 + 25 is 35.
// Preload spreads its work over the remaining 65.
constexpr int kPreparationStart = 35;

const bool kSceneHelperExposed = script::Expose<&SceneHelper::Instance, &SceneHelper::IsSwitching>();

}  // namespace

void SceneHelper::Init() {
  HOOK(&SceneHelper::Init, this);
  InitSceneName();
}

void SceneHelper::InitSceneName() {
  HOOK(&SceneHelper::InitSceneName, this);
  for (const SceneName& scene : AllSceneNames()) SceneNames.Add(int(scene.id), scene.name);
  for (const auto& [id, row] : StaticData::Current().AllStaticFix<OffLineSceneFix>())
    SceneNames.Set(id, row->SceneName);
}

std::optional<std::string> SceneHelper::GetName(int id) const {
  HOOK(&SceneHelper::GetName, this, id);
  const std::string* name = SceneNames.Find(id);
  return name ? std::optional(*name) : std::nullopt;
}

bool SceneHelper::LoadScene(int current_id, int target_id) {
  HOOK(&SceneHelper::LoadScene, this, current_id, target_id);
  // Without a switch the active scene is refused. During one the test is left out, because the
  // active scene may be the one being cleared, and going back to it needs a new load.
  if (!IsSwitching() && GetName(target_id) == Scenes::ActiveName()) return false;
  return ReloadScene(current_id, target_id);
}

bool SceneHelper::ReloadScene(int current_id, int target_id) {
  const std::optional<std::string> name = GetName(target_id);
  if (!name) {
    Logger::LogError(" target SceneID {0} is not contain in SceneNames ", target_id);
    return false;
  }
  if (!Scenes::Exists(*name)) {
    Logger::LogError("scene {0} cannot be entered: there is no scene \"{1}\"", target_id, *name);
    return false;
  }
  // When no switch runs, target_ is empty, so this stops only a second request for the target
  // already under way.
  if (*name == target_) return false;

  // Read before target_ is set, since IsSwitching tests target_. Read later, it would be true and
  // Switch would not start.
  const bool underWay = IsSwitching();
  target_ = *name;
  preparation_.Stop();  // a scene that is being left must no longer be entered
  sceneUnloaded.Raise(current_id, target_id);
  if (!underWay) Run(Switch());
  return true;
}

// Repeats until the scene it loaded is still the one wanted. If B is chosen late in the load of A,
// loading_ is A and target_ is B, so a second pass loads B.
Routine SceneHelper::Switch() {
  // Without this IsSwitching would stay true, and no later request could start a switch.
  AtEnd done(this, [](SceneHelper& self) { self.target_.clear(); });
  do {
    loading_ = target_;
    AWAIT(LoadSceneAsync(loading_));
  } while (loading_ != target_);
}

Routine SceneHelper::LoadSceneAsync(std::string scencName) {
  HOOK_ROUTINE(&SceneHelper::LoadSceneAsync, this, scencName);
  SetProgress(1);
  AWAIT(UnloadSceneAsync(true));
  AWAIT(Step());
  // The old scene goes before the garbage is collected, so that what it held can be released too.
  Scenes::Load(SN_Loading);
  AWAIT(Step());
  ScriptManager::CollectGarbage();
  AWAIT(Step());
  ScriptManager::CollectGarbage();  // releases what the first pass has left without an owner
  SetProgress(progress_ + 1);
  AWAIT(Follow(Resources::UnloadUnusedAssets(), kReleaseSpan));
  SetProgress(progress_ + kReleaseSpan);
  // A choice made up to this point costs no second pass, because loading_ follows it. Outside a
  // switch the argument stands.
  if (IsSwitching()) scencName = loading_ = target_;  // the latest target wins
  AWAIT(Follow(Scenes::LoadAsync(scencName), kLoadSpan));
  if (!LevelScene::scene()) Logger::LogError("the scene \"{0}\" has no scene object", scencName);
}

Wait SceneHelper::Step() {
  SetProgress(progress_ + 1);
  return EndOfFrame();
}

// Counts from the progress at the start, not from the last value: from 10 with a span of 25, half
// done gives 10 + 12 = 22. A null or finished operation returns at once.
Routine SceneHelper::Follow(std::shared_ptr<Operation> operation, int span) {
  const int base = progress_;
  while (operation && !operation->IsDone()) {
    AWAIT(NextFrame());
    SetProgress(base + int(float(span) * operation->Progress()));
  }
}

void SceneHelper::UnloadScene() {
  HOOK(&SceneHelper::UnloadScene, this);
  Run(UnloadSceneAsync(false));
}

// Waits for running resource work first, then clears the windows, the pooled objects and, last,
// the resources.
Routine SceneHelper::UnloadSceneAsync(bool reportProgress) {
  HOOK_ROUTINE(&SceneHelper::UnloadSceneAsync, this, reportProgress);
  auto step = [&] { return reportProgress ? Step() : EndOfFrame(); };
  AWAIT(Until([] { return !ResourcesManager::Instance().IsProsessRunning(); }));
  AWAIT(step());
  scriptframe::UIManager::Instance().DestroyWindowExceptLayer(UILayers::TopLayer, false);
  AWAIT(step());
  GameObjectPool::Instance().Cleanup(true);
  AWAIT(step());
  ResourcesManager::Instance().Cleanup();
}

void SceneHelper::Preload(const Dictionary<std::string, int>& prefab,
                          const Dictionary<std::string, std::string>& resources, Action<> callback) {
  HOOK(&SceneHelper::Preload, this, prefab, resources, callback);
  // Must come before the assignments below, because a running CoOnPrepare still walks the keys of
  // both dictionaries from frame to frame.
  preparation_.Stop();
  // Another target was chosen while this scene was loading.
  if (IsSwitching() && target_ != Scenes::ActiveName()) return;
  preloadPrefab_ = prefab;
  preloadResources_ = resources;
  auto report = [this](float share) { SetProgress(int((100 - kPreparationStart) * share) + kPreparationStart); };
  preparation_ = Run(IEnumeratorExtentions::SuffixAction(CoOnPrepare(report), callback));
}

// Each path weighs the same, whatever its size. With three resources and one prefab, a second
// resource half loaded reports (1 + 0.5) / 4 = 0.375, which Preload turns into 24 + 35 = 59.
Routine SceneHelper::CoOnPrepare(Action<float> act) {
  HOOK_ROUTINE(&SceneHelper::CoOnPrepare, this, act);
  const auto total = float(preloadResources_.Size() + preloadPrefab_.Size());
  float finished = 0;
  const Action<float> report = [&](float share) { act((finished + share) / total); };

  for (const std::string& path : preloadResources_.Keys()) {
    // An empty path loads nothing but still counts as finished, or the share would not reach 1.
    if (!path.empty()) AWAIT(ResourcesManager::Instance().CoLoadAsync(path, preloadResources_[path], report, {}));
    act(++finished / total);
  }
  AWAIT(EndOfFrame());
  for (const std::string& path : preloadPrefab_.Keys()) {
    if (!path.empty()) AWAIT(GameObjectPool::Instance().CoPreLoadGameObjectAsync(path, preloadPrefab_[path], report));
    act(++finished / total);
  }
  // With nothing to prepare neither loop reports, and the bar would stay short of 100.
  if (total == 0) act(1);
  AWAIT(EndOfFrame());
}

void SceneHelper::SceneReady(int id) {
  HOOK(&SceneHelper::SceneReady, this, id);
  sceneLoaded.Raise(id);
}

void SceneHelper::SetProgress(int value) {
  HOOK(&SceneHelper::SetProgress, this, value);
  progress_ = value;
  loadProgress.Raise(float(value) / 100);
}

int SceneHelper::Progress() const {
  HOOK(&SceneHelper::Progress, this);
  return progress_;
}

TYPES(SceneHelper);
LIVE_FIELDS(SceneHelper, loading_, progress_);

PROVIDES(ISceneLoader, &SceneHelper::Instance());

}  // namespace game
