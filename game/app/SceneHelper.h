// SceneHelper is the scene loader. A switch clears what the old scene used, passes through the empty loading scene,
// loads the target and prepares the resources that the target declares. Meanwhile it reports a progress from 0 to 100.
#pragma once

#include <optional>

#include "game/core/LevelScene.h"
#include "game/core/Singleton.h"

namespace game {

class SceneHelper : public MonoSingleton<SceneHelper>, public ISceneLoader {
 public:
  std::string SN_Loading = "LoadingScene";
  engine::Dictionary<int, std::string> SceneNames;
  engine::Signal<int, int> sceneUnloaded;  // raised at the request: the id being left, and the target
  engine::Signal<float> loadProgress;      // 0 to 1
  engine::Signal<int> sceneLoaded;
  FIELDS(SceneHelper, SN_Loading, SceneNames, sceneUnloaded, loadProgress, sceneLoaded)

  std::optional<std::string> GetName(int id) const;

  // LoadScene returns false if the target is unknown, has no file, or is the active scene or the one being loaded.
  // During a switch the latest target wins.
  bool LoadScene(int current_id, int target_id) override;
  // LoadScene, but it also loads the active scene anew.
  bool ReloadScene(int current_id, int target_id);
  bool IsSwitching() const { return !target_.empty(); }

  void Preload(const engine::Dictionary<std::string, int>& prefab,
               const engine::Dictionary<std::string, std::string>& resources, engine::Action<> callback) override;
  void SceneReady(int id) override;
  // UnloadScene cleans up after a scene that was replaced without a switch.
  void UnloadScene() override;

  int Progress() const;
  void SetProgress(int value);

 protected:
  void Init() override;

 private:
  void InitSceneName();
  engine::Routine Switch();
  engine::Routine LoadSceneAsync(std::string scencName);
  engine::Routine UnloadSceneAsync(bool reportProgress);
  engine::Routine Follow(std::shared_ptr<engine::Operation> operation, int span);
  engine::Routine CoOnPrepare(engine::Action<float> act);
  engine::Wait Step();

  std::string target_;
  std::string loading_;
  int progress_ = 0;
  engine::RoutineHandle preparation_;
  engine::Dictionary<std::string, int> preloadPrefab_;
  engine::Dictionary<std::string, std::string> preloadResources_;
};

}  // namespace game
