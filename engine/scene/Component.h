// A component gives an object behaviour. It overrides the callbacks it needs; World.h says when they run.
#pragma once

#include <memory>
#include <string_view>

#include "engine/core/Action.h"
#include "engine/core/Type.h"
#include "engine/scene/Routine.h"

namespace engine {

class Component;
class Object;

// ComponentClass is what the world must know of a component class; the compiler works it out.
struct ComponentClass {
  std::unique_ptr<Component> (*make)() = nullptr;
  TypeGetter type = nullptr;
  int order = 0;
  bool hasStep = false;
  bool hasFrame = false;
  bool hasLate = false;
};

class Component : public Entry {
 public:
  FIELDS(Component, enabled)

  // Step, frame and late callbacks run by kOrder, then by creation. A class may state its own.
  static constexpr int kOrder = 0;

  // A component without an owner, such as the map of a battle, is only a plain instance of its class: it has neither
  // Owner nor Class, and the world calls nothing on it.
  bool HasOwner() const { return owner_; }
  Object& Owner() const { return *owner_; }
  const ComponentClass& Class() const { return *class_; }
  std::string_view TypeName() const;

  bool IsEnabled() const { return enabled; }
  void SetEnabled(bool on);
  bool IsRunning() const { return running_; }  // enabled, on an active object
  bool IsDoomed() const { return doomed_; }    // destroyed, or waiting for the destruction step

  // Run starts the routine and runs its first part inside the call. The routine ends for good when this component is
  // destroyed or its object deactivated, but not when the component is merely disabled.
  RoutineHandle Run(Routine routine);
  void StopRoutines();

  // CallAfter calls after a delay in scaled time, and then every `interval` seconds if that is above 0. The calls go on
  // while the object is inactive and end with the component.
  void CallAfter(float delay, Action<> call, float interval = 0);
  void CancelCall(const Action<>& call);
  void CancelCalls();
  bool IsCallPending(const Action<>& call) const;

  // OnLoaded runs after a file or a copy has set the fields, whether or not the object is active.
  virtual void OnLoaded() {}
  // OnCreated runs inside Add if the object is active, else when the object is first activated. Even a disabled
  // component gets it.
  virtual void OnCreated() {}
  virtual void OnEnabled() {}
  // OnStarted runs once, before the first frame callback and never inside Add, so that the creator can set fields in
  // between.
  virtual void OnStarted() {}
  virtual void OnStep() {}
  virtual void OnFrame() {}
  virtual void OnLate() {}
  virtual void OnDisabled() {}
  // In OnDestroyed all fields, the object and its other components are still readable.
  virtual void OnDestroyed() {}

  virtual void OnPaused(bool /*paused*/) {}
  virtual void OnFocused(bool /*focused*/) {}
  virtual void OnQuitting() {}  // before anything is destroyed

  // OnCall receives the calls of Object::CallByName. Unknown names are ignored.
  virtual void OnCall(std::string_view /*method*/, const std::string& /*argument*/) {}

 private:
  friend class CallList;
  friend class Object;
  friend class World;
  friend void Destroy(Component* component, float delay);
  friend void DestroyNow(Component* component);

  void Wake();
  void Sleep();
  void Retire();
  // Call logs an exception of the callback, unless `lastFailure` shows that it failed in the same way a frame ago.
  void Call(void (Component::*callback)(), const char* name, std::string* lastFailure = nullptr);

  Object* owner_ = nullptr;
  const ComponentClass* class_ = nullptr;
  uint64_t serial_ = 0;  // order of creation
  bool enabled = true;
  bool created_ = false;
  bool running_ = false;
  bool started_ = false;
  bool doomed_ = false;
  bool retired_ = false;
  bool ranRoutines_ = false;
};

// An overriding callback has another class in the type of its member pointer. A callback whose pointer cannot be taken
// is not public, and so must be an override, too.
#define ENGINE_OVERRIDES(T, Callback) \
  (!requires { requires std::is_same_v<decltype(&T::Callback), void (Component::*)()>; })

template <class T>
inline constexpr ComponentClass kComponentClass{
    .make = []() -> std::unique_ptr<Component> { return std::unique_ptr<Component>(new T()); },
    .type = TypeOf<T>,
    .order = T::kOrder,
    .hasStep = ENGINE_OVERRIDES(T, OnStep),
    .hasFrame = ENGINE_OVERRIDES(T, OnFrame),
    .hasLate = ENGINE_OVERRIDES(T, OnLate)};

#undef ENGINE_OVERRIDES

}  // namespace engine
