// The base of every scene's own object: it knows the scene's id, tells its modules of entry and exit, declares what is
// to be prepared first, and is the one place from which the flow moves on.
#pragma once

#include "engine/core/Action.h"
#include "engine/core/Dictionary.h"
#include "engine/core/Signal.h"
#include "engine/scene/Component.h"
#include "game/core/Doing.h"
#include "game/core/GameSceneID.h"

namespace game {

// A component that must hear when its scene is entered and left.
class ISceneModule {
 public:
  virtual ~ISceneModule() = default;
  virtual void EntryScene() = 0;
  virtual void ExitScene() = 0;
};

// The scene loader, as a scene's object needs it; see SceneHelper.
class ISceneLoader {
 public:
  virtual ~ISceneLoader() = default;
  virtual bool LoadScene(int current_id, int target_id) = 0;
  virtual void Preload(const engine::Dictionary<std::string, int>& prefab,
                       const engine::Dictionary<std::string, std::string>& resources, engine::Action<> callback) = 0;
  virtual void SceneReady(int id) = 0;
  virtual void UnloadScene() = 0;
};

// Raised once a scene has been left, after all that its ExitScene does.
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

  // None while the loading scene is up.
  static LevelScene* scene();
  static void set_scene(LevelScene* value);
  // kLeft from the exit of a game scene until the next scene object is created.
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

  // The type "Object" means a template, of which `inst_count` copies are made.
  void Preload(const std::string& path, const std::string& res_type, int inst_count);

  // Called once the declared resources are prepared.
  virtual void EntryScene();
  // A target that the loader refuses leaves this scene as it is.
  virtual void ToScene(int target_id);
  void ToScene(GameSceneID target) { ToScene(int(target)); }
  virtual void ExitScene();

  // What the player is in the middle of here.
  virtual Doing Now() const;
  // The same of the current scene; Between if there is none, or if it has been left.
  static Doing Here();

  void OnCreated() override;
  void OnStarted() override;
  void OnDestroyed() override;
  void OnQuitting() override;

 protected:
  void Leave();
};

}  // namespace game
