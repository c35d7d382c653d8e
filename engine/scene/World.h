// The World owns all objects and runs the frame. One exists at a time: the launcher's, or a test's.
#pragma once

#include <array>
#include <memory>
#include <string_view>
#include <vector>

#include "engine/core/Clock.h"
#include "engine/core/PerWorld.h"
#include "engine/core/Signal.h"
#include "engine/scene/CallList.h"
#include "engine/scene/Object.h"

namespace engine {

class Scheduler;

// Stages are the places in the frame where the engine's other folders join. World::Frame shows the whole order.
enum class Stage {
  Input,
  Background,  // finished work of other threads: HTTP, relay, files
  SceneSwitch,
  Physics,  // once per physics step, after the components' OnStep
  PointerEvents,
  Tweens,
  Animation,
  Particles,
  Navigation,
  Audio,
  Layout,
  BeforeDraw,
  Draw,
  Count
};

class World {
 public:
  World();
  World(const World&) = delete;
  ~World();  // raises OnQuitting, destroys all objects, then ends all PerWorld state

  static World& Current();
  static bool Exists();

  // Frame runs one frame, given the real time since the last one.
  void Frame(double realSeconds);

  // At joins the frame for the rest of the world's life.
  void At(Stage stage, Action<> action) { stages_[size_t(stage)].Add(action); }

  // These searches cover the whole scene: active objects only, and the first in hierarchy order wins.
  Object* FindByName(std::string_view nameOrPath) const;
  Object* FindByTag(std::string_view tag) const;
  std::vector<Object*> FindAllByTag(std::string_view tag) const;

  template <class T>
  T* FindByType() const {
    return root_->GetBelow<T>();
  }

  template <class T>
  std::vector<T*> FindAllByType(Inactive inactive = Inactive::Skip) const {
    return root_->GetAllBelow<T>(inactive);
  }

  // Root is the hidden parent of the objects at the top of the scene.
  Object& Root() const { return *root_; }
  // Shelf is the hidden, inactive parent of loaded templates.
  Object& Shelf() const { return *shelf_; }
  int LivingObjects() const;  // in the scene; templates do not count

  // SetPaused and SetFocused take what the platform reports; every created component hears of a change.
  void SetPaused(bool paused);
  void SetFocused(bool focused);
  bool IsPaused() const { return paused_; }

  // A world that is out of sight pauses, unless it runs in the background. Both may change at any time.
  void SetSeen(bool seen);
  void SetRunsInBackground(bool runs);
  bool IsSeen() const { return seen_ && !paused_; }
  bool RunsInBackground() const { return runsInBackground_; }

  // RequestQuit asks the launcher to end the run after this frame.
  void RequestQuit(int exitCode = 0) { exitCode_ = exitCode; }
  std::optional<int> QuitRequest() const { return exitCode_; }
  bool IsQuitting() const { return quitting_; }

 private:
  friend class Component;
  friend class Object;
  friend void Destroy(Object* object, float delay);
  friend void Destroy(Component* component, float delay);
  friend void DestroyNow(Object* object);
  friend void DestroyNow(Component* component);

  struct Doom {
    Ref<Object> object{};
    Ref<Component> component{};
    double time = 0;
  };

  void Run(Stage stage) { stages_[size_t(stage)].Raise(); }
  void StartWaiting();
  void RunPhysicsSteps();
  void CarryOutDestructions();
  void TellAll(FunctionRef<void(Component&)> tell);

  std::unique_ptr<Object> root_;
  std::unique_ptr<Object> shelf_;
  std::unique_ptr<Scheduler> scheduler_;
  std::array<Signal<>, size_t(Stage::Count)> stages_;
  std::vector<Ref<Component>> waitingForStart_;
  CallList stepCalls_;
  CallList frameCalls_;
  CallList lateCalls_;
  std::vector<Doom> dooms_;
  std::vector<std::unique_ptr<Entry>> grave_;  // destroyed, but in memory until the frame ends
  uint64_t nextSerial_ = 0;
  double stepTimeOwed_ = 0;
  std::optional<int> exitCode_;
  bool paused_ = false;
  bool seen_ = true;
  bool runsInBackground_ = true;
  bool focused_ = true;
  bool quitting_ = false;
};

}  // namespace engine
