#include "engine/script/bridge/Box.h"

namespace engine::script {

Instance Box::TryResolve() const {
  try {
    return Resolve();
  } catch (const std::exception&) {
    return {};
  }
}

Finder Lent(lua_State* lua, void* address) {
  const State* state = &State::Of(lua);
  const size_t depth = state->visits.size();
  const uint64_t serial = depth > 0 ? state->visits.back().serial : 0;
  return [state, depth, serial, address] {
    if (depth == 0 || state->visits.size() < depth || state->visits[depth - 1].serial != serial)
      throw ScriptError("kept beyond the call it was lent for: copy what you need");
    return address;
  };
}

Finder Owned(std::shared_ptr<void> owner, void* address) {
  return [owner = std::move(owner), address] { return address; };
}

void PushBox(lua_State* lua, Box box) {
  State::Of(lua).classes.Learn(*box.type);
  new (lua_newuserdatauv(lua, sizeof(Box), 0)) Box(std::move(box));
  luaL_setmetatable(lua, kBoxMetatable);
}

void PushEntry(lua_State* lua, Entry* entry) {
  const Ref<Entry> ref = entry;
  if (!ref) return lua_pushnil(lua);

  const auto key = lua_Integer(uint64_t(entry->Generation()) << 32 | entry->Slot());
  lua_getfield(lua, LUA_REGISTRYINDEX, kEntryBoxes);
  if (lua_rawgeti(lua, -1, key) == LUA_TNIL) {
    lua_pop(lua, 1);
    if (const auto* component = dynamic_cast<Component*>(entry); component && component->HasOwner())
      State::Of(lua).classes.Learn(component->Class().type());
    PushBox(lua, {&TypeOf<Entry>(), [ref]() -> void* {
                    if (!ref) throw ScriptError("the object is destroyed");
                    return ref.Get();
                  }});
    lua_pushvalue(lua, -1);
    lua_rawseti(lua, -3, key);
  }
  lua_remove(lua, -2);
}

const Box* BoxAt(lua_State* lua, int index) {
  return static_cast<const Box*>(luaL_testudata(lua, index, kBoxMetatable));
}

const Box& CheckBox(lua_State* lua, int index) {
  const Box* box = BoxAt(lua, index);
  if (!box) throw ScriptError("an object is missing: call methods as object:Method()");
  return *box;
}

}  // namespace engine::script
