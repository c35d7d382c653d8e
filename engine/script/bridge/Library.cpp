#include "engine/script/bridge/Library.h"

#include <fmt/core.h>

#include <algorithm>

#include "engine/core/Log.h"
#include "engine/script/bridge/Calls.h"
#include "engine/script/bridge/Convert.h"

namespace engine::script {
namespace {

// PlaceAt returns the script's line from which the function at this level was called: "Shop.lua:12: ".
std::string PlaceAt(lua_State* lua, int level) {
  luaL_where(lua, level);
  std::string place(TextAt(lua, -1));
  lua_pop(lua, 1);
  return place;
}

// class(name) is nil if there is no such class.
int FindClass(lua_State* lua) {
  State& state = State::Of(lua);
  const ScriptClass* found = state.classes.Find(TextAt(lua, 1));
  // The prelude calls this for every unknown global. PushFailure names the last one.
  if (!found) state.unknownName = {std::string(TextAt(lua, 1)), PlaceAt(lua, 2)};
  found ? PushClass(lua, *found) : lua_pushnil(lua);
  return 1;
}

bool KnowsItsObjectsClass(const Slot& slot) {
  return slot.kind != SlotKind::Constructor && slot.self && slot.self().whole;
}

// FamilyToReplace returns the classes of the name, or the class, that `replace` was given.
std::vector<const ScriptClass*> FamilyToReplace(lua_State* lua) {
  if (lua_isnil(lua, 1)) throw ScriptError("replace takes a class, not nil");
  const ScriptClass* given = ClassAt(lua, 1);
  const auto family = State::Of(lua).classes.FindFamily(given ? given->qualifiedName : TextAt(lua, 1));
  if (family.empty()) throw ScriptError(fmt::format("no class {}", TextAt(lua, 1)));
  return family;
}

void ReplaceOne(lua_State* lua, const std::vector<const ScriptClass*>& family, std::string_view method, int index) {
  State& state = State::Of(lua);
  if (lua_toboolean(lua, index) && !lua_isfunction(lua, index))
    throw ScriptError(
        fmt::format("function expected for {}.{}, got {}", family.front()->Name(), method, Describe(lua, index)));
  const auto function = lua_isfunction(lua, index) && !state.closed ? Reference::To(lua, index) : nullptr;
  bool found = false;
  for (const ScriptClass* each : family) {
    const bool inherited = !each->OwnMethod(method);
    const Overloads* overloads = each->Method(method);
    for (Slot* slot : overloads ? *overloads : Overloads()) {
      if (slot->kind == SlotKind::Exposed || slot->kind == SlotKind::Constant) continue;
      if (inherited && !KnowsItsObjectsClass(*slot)) continue;
      state.Replace(*slot, inherited ? each : nullptr, function);
      found = true;
    }
  }
  if (!found) throw ScriptError(fmt::format("{} has no hook {}", family.front()->Name(), method));
}

// replace(class, method, function or nil), or replace(class, {Method = function or false, …}). An inherited method is
// replaced only for that class and the classes derived from it.
int Replace(lua_State* lua) {
  lua_settop(lua, 3);
  const auto family = FamilyToReplace(lua);
  if (!lua_istable(lua, 2)) {
    ReplaceOne(lua, family, TextAt(lua, 2), 3);
    return 0;
  }
  for (lua_pushnil(lua); lua_next(lua, 2); lua_pop(lua, 1)) ReplaceOne(lua, family, TextAt(lua, -2), lua_gettop(lua));
  return 0;
}

// StartUnreplaced sets `passed` again when the routine starts, because some routines look for their replacement only
// then.
Routine StartUnreplaced(std::weak_ptr<State> state, Slot* slot, const ScriptClass* passed, Routine routine) {
  if (const auto open = state.lock()) open->replacements[slot].passed = passed;
  AWAIT(std::move(routine));
}

// CallUnreplaced calls the method as it would run without the replacement for `passed`. If `passed` is null, the method
// runs without any replacement.
int CallUnreplaced(lua_State* lua, Slot& slot, const ScriptClass* passed) {
  State& state = State::Of(lua);
  state.replacements[&slot].passed = passed;
  const struct Restore {
    ~Restore() { state.replacements[&slot].passed.reset(); }
    State& state;
    Slot& slot;
  } restore{state, slot};
  const int results = CallCompiled(lua, {&slot}, &Slot::invoke, Keeping::Lent);
  const bool hasYetToLook = state.replacements[&slot].passed.has_value();
  const TypeGetter result = slot.signature->result.type;
  if (!hasYetToLook || !result || &result() != &TypeOf<Routine>()) return results;
  Routine routine;
  Read(lua, -1, TypeOf<Routine>(), &routine);
  PushOwned(lua, TypeOf<Routine>(),
            std::make_shared<Routine>(StartUnreplaced(state.weak_from_this(), &slot, passed, std::move(routine))));
  return 1;
}

// original(...) calls, inside a replacement, the method that it replaces, with whatever arguments.
int CallOriginal(lua_State* lua) {
  const State::OpenVisit visit = State::Of(lua).visits.back();
  if (!visit.replaced) throw ScriptError("original(...) works inside a replacement, until that waits");
  if (visit.replaced->kind == SlotKind::Constructor) throw ScriptError("a constructor has no original(...)");
  return CallUnreplaced(lua, *visit.replaced, visit.replacedFor);
}

// base(self, method, ...) calls, inside a replacement, the method that the replaced one overrides or that its class
// inherits.
int CallBase(lua_State* lua) {
  State& state = State::Of(lua);
  const std::string name(TextAt(lua, 2));
  const auto& lineage = state.classes.Of(*CheckBox(lua, 1).Resolve().info).lineage;
  const State::OpenVisit visit = state.visits.back();
  const bool isRunning = std::ranges::any_of(lineage, [&](const ScriptClass* ancestor) {
    const Overloads* own = ancestor->OwnMethod(name);
    return own && std::ranges::count(*own, visit.replaced) > 0;
  });
  if (!isRunning || !(visit.replacedFor || visit.replaced->invokeBase))
    throw ScriptError("this is no replacement of an override named " + name);
  lua_remove(lua, 2);
  if (visit.replacedFor) return CallUnreplaced(lua, *visit.replaced, visit.replacedFor);
  return CallCompiled(lua, {visit.replaced}, &Slot::invokeBase);
}

// alive(x) is false for nil and for an object that is destroyed or gone.
int IsAlive(lua_State* lua) {
  lua_pushboolean(lua, !ReadValue(lua, 1).IsNil());
  return 1;
}

// start(function or routine) runs a routine of the machine's runner.
int Start(lua_State* lua) {
  luaL_checkany(lua, 1);
  Routine routine;
  Read(lua, 1, TypeOf<Routine>(), &routine);
  PushValue(lua, State::Of(lua).runner->Run(std::move(routine)));
  return 1;
}

int Print(lua_State* lua) {
  std::string line;
  for (int i = 1, count = lua_gettop(lua); i <= count; ++i) {
    line += i > 1 ? "\t" : "";
    line += luaL_tolstring(lua, i, nullptr);
    lua_pop(lua, 1);
  }
  Log::Info("{}", line);
  return 0;
}

// SearchModule is the only searcher of `require`.
int SearchModule(lua_State* lua) {
  std::string name(TextAt(lua, 1));
  const Machine::Loader& loader = State::Of(lua).loader;
  const std::optional<std::string> source = loader ? loader(name) : std::nullopt;
  if (!source) return 0;
  if (luaL_loadbufferx(lua, source->data(), source->size(), ("@" + name).c_str(), "t") != LUA_OK) return lua_error(lua);
  PushText(lua, name);
  return 2;
}

// CallInterruptibly calls Lua's own function, the first upvalue, on a coroutine: the second upvalue or the first
// argument. A coroutine has a Lua thread of its own, so Interrupt must know about it.
int CallInterruptibly(lua_State* lua) {
  lua_State* wrapped = lua_tothread(lua, lua_upvalueindex(2));
  lua_State* coroutine = wrapped ? wrapped : lua_tothread(lua, 1);
  lua_pushvalue(lua, lua_upvalueindex(1));
  lua_insert(lua, 1);
  const Running running(coroutine ? coroutine : lua);
  lua_call(lua, lua_gettop(lua) - 1, LUA_MULTRET);
  return lua_gettop(lua);
}

// WrapInterruptibly is coroutine.wrap. The function that Lua's own wrap returns keeps its coroutine as an upvalue.
int WrapInterruptibly(lua_State* lua) {
  lua_pushvalue(lua, lua_upvalueindex(1));
  lua_insert(lua, 1);
  lua_call(lua, lua_gettop(lua) - 1, 1);
  lua_getupvalue(lua, -1, 1);
  lua_pushcclosure(lua, CallInterruptibly, 2);
  return 1;
}

void MakeCoroutinesInterruptible(lua_State* lua) {
  lua_getglobal(lua, LUA_COLIBNAME);
  constexpr std::pair<const char*, lua_CFunction> kFunctions[] = {
      {"resume", CallInterruptibly}, {"close", CallInterruptibly}, {"wrap", WrapInterruptibly}};
  for (const auto& [name, function] : kFunctions) {
    lua_getfield(lua, -1, name);
    lua_pushcclosure(lua, function, 1);
    lua_setfield(lua, -2, name);
  }
  lua_pop(lua, 1);
}

// kSystemFunctions run code or programs that no loader has given. A new machine lacks them until OpenSystem.
constexpr std::pair<const char*, const char*> kSystemFunctions[] = {
    {LUA_GNAME, "dofile"}, {LUA_GNAME, "loadfile"}, {"package", "loadlib"}, {"os", "execute"}, {"io", "popen"}};
constexpr const char* kClosedFunctions = "engine.ClosedFunctions";

void CloseSystem(lua_State* lua) {
  lua_newtable(lua);
  for (const auto& [library, name] : kSystemFunctions) {
    lua_getglobal(lua, library);
    lua_getfield(lua, -1, name);
    lua_setfield(lua, -3, name);
    lua_pushnil(lua);
    lua_setfield(lua, -2, name);
    lua_pop(lua, 1);
  }
  lua_setfield(lua, LUA_REGISTRYINDEX, kClosedFunctions);
}

constexpr luaL_Reg kFunctions[] = {{"class", Protected<FindClass>}, {"replace", Protected<Replace>},
                                   {"base", Protected<CallBase>},   {"original", Protected<CallOriginal>},
                                   {"alive", Protected<IsAlive>},   {"start", Protected<Start>},
                                   {"print", Protected<Print>},     {nullptr, nullptr}};

}  // namespace

void OpenLibrary(lua_State* lua) {
  luaL_openlibs(lua);
  OpenMembers(lua);
  lua_pushglobaltable(lua);
  luaL_setfuncs(lua, kFunctions, 0);

  lua_getfield(lua, -1, "package");
  lua_createtable(lua, 1, 0);
  lua_pushcfunction(lua, Protected<SearchModule>);
  lua_rawseti(lua, -2, 1);
  lua_setfield(lua, -2, "searchers");
  lua_pop(lua, 2);
  CloseSystem(lua);
  MakeCoroutinesInterruptible(lua);
}

void OpenSystem(lua_State* lua) {
  lua_getfield(lua, LUA_REGISTRYINDEX, kClosedFunctions);
  for (const auto& [library, name] : kSystemFunctions) {
    if (lua_getglobal(lua, library) == LUA_TTABLE) {
      PushText(lua, name);
      RawField(lua, -3, name);
      lua_rawset(lua, -3);
    }
    lua_pop(lua, 1);
  }
  lua_pop(lua, 1);
}

}  // namespace engine::script
