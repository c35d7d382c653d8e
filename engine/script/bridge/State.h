// The inside of a Machine, and the two ways compiled code holds on to it: a Reference to one of its values, and a
// Visit for the length of a call.
#pragma once

// Lua is compiled as C++, so that its errors unwind our stack. How its functions are named differs between systems.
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
    Slot* replaced = nullptr;                  // the method whose replacement runs, if one does
    const ScriptClass* replacedFor = nullptr;  // see Slot
  };

  // What a script function returned, kept while compiled code reads it.
  struct KeptResult {
    std::shared_ptr<void> value{};
    std::shared_ptr<Reference> source{};
  };

  // The scripts' functions for one method.
  struct Replacements {
    // By the class that `replace` was given; under none for the method's own.
    std::map<const ScriptClass*, std::shared_ptr<Reference>> byClass{};
    // Set by `base` and `original`: the next call passes over this class and its heirs, or over all if it is none.
    std::optional<const ScriptClass*> passed{};
  };

  State();
  ~State();

  static State& Of(lua_State* lua) { return **static_cast<State**>(lua_getextraspace(lua)); }

  void Replace(Slot& slot, const ScriptClass* heir, std::shared_ptr<Reference> function);
  void Close();
  // Throws on any thread but the one that made the machine: Lua has no locks.
  void ExpectOwnThread(const Slot* replaced) const;

  lua_State* lua = nullptr;
  const std::thread::id thread = std::this_thread::get_id();
  bool closed = false;
  ClassIndex classes;
  Machine::Loader loader;
  Ref<Component> runner;
  std::vector<OpenVisit> visits;
  uint64_t visitCount = 0;
  std::pair<std::string, std::string> unknownName{};  // the last global that was neither set nor a class, and where
  std::unordered_map<Slot*, Replacements> replacements;
  std::unordered_map<const void*, std::weak_ptr<Reference>> references;  // by the address of the Lua value
  std::unordered_map<const void*, KeptResult> keptResults;
  std::map<std::pair<std::shared_ptr<Reference>, const Type*>, std::shared_ptr<void>> implementations;  // of interfaces
};

// Keeps a function, table or object of a machine from being collected. One Lua value has one Reference, so that a
// listener can be taken off again.
class Reference {
 public:
  static std::shared_ptr<Reference> To(lua_State* lua, int index);

  Reference(lua_State* lua, int index);
  Reference(const Reference&) = delete;
  ~Reference();

  std::shared_ptr<State> Owner() const;  // none once the machine is closed
  void Push(lua_State* lua) const;       // nil in any other machine

  bool IsAlive() const;  // false also for a destroyed object
  bool IsFunction() const { return luaType_ == LUA_TFUNCTION; }
  bool Takes(size_t count) const;
  Instance Object() const;  // the compiled object it stands for, if any
  std::string TypeName() const;
  std::string Place() const;  // where a function is written: "Shop.lua:12"

 private:
  lua_Debug Describe(const char* what) const;  // of a function

  std::weak_ptr<State> state_;
  const void* address_;
  int luaType_;
  int key_;
};

// Compiled code enters the machine. Plain pointers that scripts get during a visit are theirs until it ends; then the
// stack is as before, too.
class Visit {
 public:
  explicit Visit(std::shared_ptr<State> state, Slot* replaced = nullptr);
  Visit(const Visit&) = delete;
  ~Visit();

  lua_State* Lua() const { return state_->lua; }
  int Base() const { return base_; }

  // Calls the function below the arguments on the stack. Throws ScriptError.
  void Call(int arguments, int results) const;

 private:
  std::shared_ptr<State> state_;
  int base_ = 0;
};

// For as long as a thread's script runs, so that it can be interrupted.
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

// The error at the top of a failed thread's stack, with that thread's traceback.
ScriptError ErrorOf(lua_State* lua, lua_State* failed, int level);

// The message of a failed call, with the script's line. A misspelt global reads as nil, so it is named beside that.
void PushFailure(lua_State* lua, const std::exception& failure);

// Every function that Lua calls is wrapped in this: it turns exceptions into errors at the script's line.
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
