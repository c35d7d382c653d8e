// State is the inside of a Machine. Compiled code holds on to it in two ways: by a Reference to one of its values, and
// by a Visit for the length of a call.
#pragma once

// Lua is compiled as C++, so that its errors unwind our stack. The names of its functions and headers differ between
// systems.
#ifdef LUA_NAMES_ARE_CPP
#include <lua5.4/lauxlib.h>
#include <lua5.4/lualib.h>
#else
#include <lua5.4/lua.hpp>
#endif

#include <thread>

#include "engine/scene/Component.h"
#include "engine/script/Machine.h"
#include "engine/script/bridge/ClassIndex.h"

namespace engine::script {

struct State : std::enable_shared_from_this<State> {
  struct OpenVisit {
    uint64_t serial = 0;
    Slot* replaced = nullptr;                  // the method whose replacement is running, if any
    const ScriptClass* replacedFor = nullptr;  // see Slot
  };

  // A KeptResult is what a script function returned, kept while compiled code reads it.
  struct KeptResult {
    std::shared_ptr<void> value{};
    std::shared_ptr<Reference> source{};
  };

  // Replacements are the scripts' functions for one method.
  struct Replacements {
    // `byClass` has them by the class that `replace` was given; the method's own replacement is under null.
    std::map<const ScriptClass*, std::shared_ptr<Reference>> byClass{};
    // `passed` is set by `base` and `original`: the next call passes over the replacement for this class and those
    // derived from it, or over all replacements if it is null.
    std::optional<const ScriptClass*> passed{};
  };

  State();
  ~State();

  static State& Of(lua_State* lua) { return **static_cast<State**>(lua_getextraspace(lua)); }

  void Replace(Slot& slot, const ScriptClass* heir, std::shared_ptr<Reference> function);
  void Close();
  // ExpectOwnThread throws on any thread but the one that made the machine: Lua has no locks.
  void ExpectOwnThread(const Slot* replaced) const;

  lua_State* lua = nullptr;
  const std::thread::id thread = std::this_thread::get_id();
  bool closed = false;
  ClassIndex classes;
  Machine::Loader loader;
  Ref<Component> runner;
  std::vector<OpenVisit> visits;
  uint64_t visitCount = 0;
  // The last global that was neither set nor a class, and the place where a script used it.
  std::pair<std::string, std::string> unknownName{};
  std::unordered_map<Slot*, Replacements> replacements;
  std::unordered_map<const void*, std::weak_ptr<Reference>> references;  // by the address of the Lua value
  std::unordered_map<const void*, KeptResult> keptResults;
  std::map<std::pair<std::shared_ptr<Reference>, const Type*>, std::shared_ptr<void>> implementations;  // of interfaces
};

// A Reference keeps a function, table or object of a machine from being collected. One Lua value has one Reference, so
// that a listener can be removed again.
class Reference {
 public:
  static std::shared_ptr<Reference> To(lua_State* lua, int index);

  Reference(lua_State* lua, int index);
  Reference(const Reference&) = delete;
  ~Reference();

  std::shared_ptr<State> Owner() const;  // null once the machine is closed
  void Push(lua_State* lua) const;       // nil in any other machine

  bool IsAlive() const;  // false for a destroyed object, too
  bool IsFunction() const { return luaType_ == LUA_TFUNCTION; }
  bool Takes(size_t count) const;
  Instance Object() const;  // the compiled object that it stands for, if any
  std::string TypeName() const;
  std::string Place() const;  // where a function is written: "Shop.lua:12"

 private:
  lua_Debug Describe(const char* what) const;  // of a function

  std::weak_ptr<State> state_;
  const void* address_;
  int luaType_;
  int key_;
};

// A Visit is compiled code entering the machine. Plain pointers that scripts get during a visit are valid until it
// ends. Then the stack is as before, too.
class Visit {
 public:
  explicit Visit(std::shared_ptr<State> state, Slot* replaced = nullptr);
  Visit(const Visit&) = delete;
  ~Visit();

  lua_State* Lua() const { return state_->lua; }
  int Base() const { return base_; }

  // Call calls the function that lies below the arguments on the stack. It throws ScriptError.
  void Call(int arguments, int results) const;

 private:
  std::shared_ptr<State> state_;
  int base_ = 0;
};

// Running lasts as long as a thread's script runs, so that Interrupt can find the thread.
class Running {
 public:
  explicit Running(lua_State* thread) : own_(thread), outer_(thread_.exchange(thread)) {}
  Running(const Running&) = delete;
  ~Running();

  static lua_State* Thread() { return thread_; }

 private:
  static constinit inline std::atomic<lua_State*> thread_ = nullptr;
  lua_State* own_;
  lua_State* outer_;
};

// ErrorOf returns the error at the top of a failed thread's stack, with that thread's traceback.
ScriptError ErrorOf(lua_State* lua, lua_State* failed, int level);

// PushFailure pushes the message of a failed call, with the script's line. A misspelt global reads as nil, so the
// message also names the last unknown one.
void PushFailure(lua_State* lua, const std::exception& failure);

// Protected wraps every function that Lua calls: it turns exceptions into errors at the script's line.
template <int (*kFunction)(lua_State*)>
int Protected(lua_State* lua) {
  try {
    return kFunction(lua);
  } catch (const std::exception& error) {
    PushFailure(lua, error);
  }
  return lua_error(lua);
}

}  // namespace engine::script
