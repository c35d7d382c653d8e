// Bases of managers that exist once and are made on first use: as a component, as a plain object that can be deleted,
// or as a plain object for the rest of the run.
#pragma once

#include <memory>
#include <mutex>

#include "engine/scene/World.h"
#include "engine/script/Hook.h"

namespace game {
namespace scriptframe {

// BootObject returns the object "Boot", under which the managers' objects hang. It is made when it is missing, and kept
// across scenes.
engine::Object& BootObject();

// T must state its FIELDS, because its object is named after it.
template <class T>
class MonoSingleton : public engine::Component {
 public:
  static T& Instance() {
    if (T* instance = Existing()) return *instance;
    T* found = engine::World::Current().FindByType<T>();
    if (!found) found = &BootObject().AddChild(T::kName).template Add<T>();
    engine::PerWorld<Holder>().mInstance = found;
    return *found;
  }

  // Existing is for clean-up code, which must not make a new manager.
  static T* Existing() {
    Holder* holder = engine::PerWorldIfMade<Holder>();
    return holder ? holder->mInstance.Get() : nullptr;
  }

  // Startup does nothing: `T::Instance().Startup()` makes the instance.
  void Startup() {}
  virtual void Dispose() {}

  void Delete() {
    Dispose();
    engine::PerWorld<Holder>().mInstance = nullptr;
    engine::Destroy(&Owner());
  }

  void OnCreated() override {
    if (!Existing()) engine::PerWorld<Holder>().mInstance = static_cast<T*>(this);
    Owner().KeepAcrossScenes();
    Init();
  }

 protected:
  virtual void Init() {}

 private:
  struct Holder {
    engine::Ref<T> mInstance;
  };
};

// Singleton is an Entry, so that actions and scripts that point to a deleted instance notice it.
template <class T>
class Singleton : public engine::Entry {
 public:
  static T& Instance() {
    std::unique_ptr<T>& instance = engine::PerWorld<Holder>().mInstance;
    if (!instance) {
      instance.reset(new T());
      static_cast<Singleton&>(*instance).Init();
    }
    return *instance;
  }

  static T* Existing() {
    Holder* holder = engine::PerWorldIfMade<Holder>();
    return holder ? holder->mInstance.get() : nullptr;
  }

  void Startup() {}
  virtual void Init() {}
  virtual void Dispose() {}

  // Delete keeps the memory until the next Delete, so that a manager may delete itself in one of its own methods.
  void Delete() {
    Dispose();
    Holder& holder = engine::PerWorld<Holder>();
    if (holder.mInstance.get() != this) return;
    Expire();
    holder.deleted = std::move(holder.mInstance);
  }

 private:
  struct Holder {
    std::unique_ptr<T> mInstance;
    std::unique_ptr<T> deleted;
  };
};

}  // namespace scriptframe

using scriptframe::MonoSingleton;
using scriptframe::Singleton;

// The instance of a SingletonClass is made under a lock, without any set-up call, and is never deleted.
template <class T>
class SingletonClass : public engine::Hookable {
 public:
  static T& Instance() {
    HOOK_INLINE(&SingletonClass::Instance);
    static std::recursive_mutex syslock;
    const std::lock_guard guard(syslock);
    return engine::PerWorld<T>();
  }
};

template <class T>
class Singleleton : public engine::Hookable {
 public:
  static T& singleton() {
    HOOK_INLINE(&Singleleton::singleton);
    return SingletonClass<T>::Instance();
  }
};

}  // namespace game
