#include "engine/script/Machine.h"

#include "engine/core/Log.h"
#include "engine/script/bridge/Convert.h"
#include "engine/script/bridge/Library.h"
#include "engine/script/bridge/State.h"

namespace engine::script {
namespace {

void PushChunk(lua_State* lua, std::string_view text, const std::string& name) {
  if (luaL_loadbufferx(lua, text.data(), text.size(), ("@" + name).c_str(), "t") != LUA_OK)
    throw ScriptError(lua_tostring(lua, -1));
}

}  // namespace

std::string StackOf(const std::exception& error) {
  const auto* raised = dynamic_cast<const ScriptError*>(&error);
  return raised ? raised->stack : std::string();
}

Machine::Machine(Component* runner) : state_(std::make_shared<State>()) {
  state_->runner = runner;
  OpenLibrary(state_->lua);
  Evaluate(kPrelude, {}, "prelude");
}

Machine::~Machine() {
  state_->Close();
}

void Machine::SetLoader(Loader loader) {
  state_->loader = std::move(loader);
}

void Machine::OpenSystem() {
  const Visit visit(state_);
  script::OpenSystem(visit.Lua());
}

Value Machine::Evaluate(std::string_view text, const Values& arguments, const std::string& chunkName) {
  const Visit visit(state_);
  lua_State* lua = visit.Lua();
  PushChunk(lua, text, chunkName);
  for (const Value& argument : arguments) PushValue(lua, argument);
  visit.Call(int(arguments.size()), 1);
  return ReadValue(lua, -1);
}

Routine Machine::AsRoutine(std::string_view text, const std::string& chunkName) {
  const Visit visit(state_);
  PushChunk(visit.Lua(), text, chunkName);
  return RoutineOfFunction(visit.Lua(), -1);
}

Value Machine::Global(const std::string& name) const {
  const Visit visit(state_);
  lua_State* lua = visit.Lua();
  lua_pushglobaltable(lua);
  RawField(lua, -1, name);
  return ReadValue(lua, -1);
}

void Machine::SetGlobal(const std::string& name, const Value& value) {
  const Visit visit(state_);
  lua_State* lua = visit.Lua();
  lua_pushglobaltable(lua);
  PushText(lua, name);
  PushValue(lua, value);
  lua_rawset(lua, -3);
}

const Type* Machine::FindType(std::string_view name) const {
  const ScriptClass* found = state_->classes.Find(name);
  return found ? found->type : nullptr;
}

void Machine::Tick() {
  lua_gc(state_->lua, LUA_GCSTEP, 0);
}

void Machine::Collect() {
  lua_gc(state_->lua, LUA_GCCOLLECT);
}

}  // namespace engine::script
