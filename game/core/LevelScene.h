// LevelScene is the base of every scene's own object. It knows the scene's id, tells the scene's modules of entry and
// exit, declares what is to be prepared first, and is the only place from which the game moves on to another scene.
#pragma once

#include "engine/core/Action.h"
#include "engine/core/Dictionary.h"
#include "engine/core/Signal.h"
#include "engine/scene/Component.h"
#include "game/core/Doing.h"
#include "game/core/GameSceneID.h"

namespace game {

// ISceneModule is a component that must hear when its scene is entered and left.
class ISceneModule {
 public:
  virtual ~ISceneModule() = default;
  virtual void EntryScene() = 0;
  virtual void ExitScene() = 0;
};

// ISceneLoader is the scene loader, as a scene's object needs it; see SceneHelper.
class ISceneLoader {
 public:
  virtual ~ISceneLoader() = default;
  virtual bool LoadScene(int current_id, int target_id) = 0;
  virtual void Preload(const engine::Dictionary<std::string, int>& prefab,
                       const engine::Dictionary<std::string, std::string>& resources, engine::Action<> callback) = 0;
  virtual void SceneReady(int id) = 0;
  virtual void UnloadScene() = 0;
};

// `done` is raised once a scene has been left, after all that its ExitScene does.
struct SceneExits {
  engine::Signal<> done;
};

class LevelScene : public engine::Component {
 public:
  static constexpr int kLeft = -1;

  int sceneID = 0;
  engine::Dictionary<std::string, engine::Ref<ISceneModule>> modules;
  engine::Dictionary<std::string, int> preload_prefab;             // copies to make, by asset path
  engine::Dictionary<std::string, std::string> preload_resources;  // type names, by asset path
  FIELDS(LevelScene, sceneID, preload_prefab, preload_resources)

  // scene() is null while the loading scene is shown.
  static LevelScene* scene();
  static void set_scene(LevelScene* value);
  // id() is kLeft from the exit of a game scene until the next scene object is created.
  static int id();
  static void set_id(int value);

  template <class T>
  static T* Scene() {
    return dynamic_cast<T*>(scene());
  }

  ISceneModule* module(const std::string& name) const;

  template <class T>
  T* Module(const std::string& name) const {
    return dynamic_cast<T*>(module(name));
  }

  // The `res_type` "Object" means a template, of which `inst_count` copies are made.
  void Preload(const std::string& path, const std::string& res_type, int inst_count);

  // EntryScene is called once the declared resources are prepared.
  virtual void EntryScene();
  // ToScene leaves this scene as it is if the loader refuses the target.
  virtual void ToScene(int target_id);
  void ToScene(GameSceneID target) { ToScene(int(target)); }
  virtual void ExitScene();

  // Now returns what the player is in the middle of in this scene.
  virtual Doing Now() const;
  // Here returns Now() of the current scene; Between if there is no scene, or if it has been left.
  static Doing Here();

  void OnCreated() override;
  void OnStarted() override;
  void OnDestroyed() override;
  void OnQuitting() override;

 protected:
  void Leave();
};

}  // namespace game
