#include "engine/script/bridge/Calls.h"
#include "engine/script/bridge/Convert.h"

namespace engine::script {
namespace {

void* NotEmpty(void* address) {
  if (!address) throw ScriptError("it has become empty");
  return address;
}

bool PushIfEntry(lua_State* lua, const Type& type, void* address) {
  Entry* entry = type.whole ? EntryOf(InstanceOf(type, address)) : nullptr;
  if (!entry) return false;
  State::Of(lua).classes.Learn(type);
  PushEntry(lua, entry);
  return true;
}

bool PushNil(lua_State* lua) {
  lua_pushnil(lua);
  return true;
}

bool PushShared(lua_State* lua, const Type& type, void* address) {
  std::shared_ptr<void> owner = type.share(address);
  if (!owner) return PushNil(lua);
  if (type.element().IsScalar()) return PushPlain(lua, type.element(), owner.get());
  PushBox(lua, {&type.element(), Owned(owner, owner.get()), owner});
  return true;
}

void PushCopy(lua_State* lua, const Type& type, void* address, const std::shared_ptr<void>& owner);

void PushListAsTable(lua_State* lua, const Type& type, void* list, const std::shared_ptr<void>& owner) {
  lua_createtable(lua, int(type.count(list)), 0);
  for (size_t i = 0; i < type.count(list); ++i) {
    PushCopy(lua, type.element(), type.at(list, i), owner);
    lua_rawseti(lua, -2, lua_Integer(i) + 1);
  }
}

void PushMapAsTable(lua_State* lua, const Type& type, void* map, const std::shared_ptr<void>& owner) {
  lua_newtable(lua);
  type.each(map, [&](const void* key, void* value) {
    PushCopy(lua, type.key(), const_cast<void*>(key), owner);
    PushCopy(lua, type.element(), value, owner);
    lua_rawset(lua, -3);
  });
}

void PushCopy(lua_State* lua, const Type& type, void* address, const std::shared_ptr<void>& owner) {
  luaL_checkstack(lua, 4, nullptr);
  if (PushPlain(lua, type, address)) return;
  switch (type.kind) {
    case Kind::List:
      return PushListAsTable(lua, type, address, owner);
    case Kind::Map:
      return PushMapAsTable(lua, type, address, owner);
    case Kind::Optional:
      return PushCopy(lua, type.element(), type.at(address, 0), owner);
    case Kind::Address:  // the script owns the pointer, but not the thing that it points to
      return PushInPlace(lua, type.element(), Lent(lua, *static_cast<void**>(address)));
    default:
      return PushBox(lua, {&type, Owned(owner, address), owner});
  }
}

}  // namespace

void PushText(lua_State* lua, std::string_view text) {
  lua_pushlstring(lua, text.data(), text.size());
}

void PushValue(lua_State* lua, const Value& value) {
  luaL_checkstack(lua, 4, nullptr);
  if (!value.Held()) return lua_pushnil(lua);
  if (const auto reference = value.HeldReference()) return reference->Push(lua);
  PushOwned(lua, value.HeldType().type(), std::shared_ptr<void>(std::make_shared<Value>(value), value.Held()));
}

bool PushPlain(lua_State* lua, const Type& type, void* address) {
  if (const Special* special = SpecialFor(type); special && special->push) {
    special->push(lua, address);
    return true;
  }
  if (type.callback) {
    const std::shared_ptr<void> copy = NewValue(type);
    type.copy(copy.get(), address);
    PushCallback(lua, Value::Of({type.self}, copy));
    return true;
  }
  switch (type.kind) {
    case Kind::Bool:
      lua_pushboolean(lua, *static_cast<bool*>(address));
      return true;
    case Kind::Int:
    case Kind::Enum:
      lua_pushinteger(lua, LoadInt(type, address));
      return true;
    case Kind::Float:
      lua_pushnumber(lua, LoadFloat(type, address));
      return true;
    case Kind::Text:
      PushText(lua, *static_cast<std::string*>(address));
      return true;
    case Kind::Ref:
      State::Of(lua).classes.Learn(type);
      PushEntry(lua, type.target(address));
      return true;
    case Kind::Pointer:
      return PushShared(lua, type, address);
    case Kind::Address: {
      void* target = *static_cast<void**>(address);
      return target ? PushPlain(lua, type.element(), target) : PushNil(lua);
    }
    case Kind::Optional:
      return type.count(address) > 0 ? PushPlain(lua, type.element(), type.at(address, 0)) : PushNil(lua);
    case Kind::Record:
      return PushIfEntry(lua, type, address);
    default:
      return false;
  }
}

void PushInPlace(lua_State* lua, const Type& type, const Finder& find) {
  if (PushPlain(lua, type, find())) return;
  if (type.kind == Kind::Address)
    return PushInPlace(lua, type.element(), [find] { return NotEmpty(*static_cast<void**>(find())); });
  if (type.kind == Kind::Optional) {
    return PushInPlace(lua, type.element(), [find, &type] {
      void* optional = find();
      return NotEmpty(type.count(optional) > 0 ? type.at(optional, 0) : nullptr);
    });
  }
  PushBox(lua, {&type, find});
}

void PushLent(lua_State* lua, const Type& type, void* address) {
  if (!PushPlain(lua, type, address)) PushInPlace(lua, type, Lent(lua, address));
}

void PushOwned(lua_State* lua, const Type& type, const std::shared_ptr<void>& value) {
  PushCopy(lua, type, value.get(), value);
}

}  // namespace engine::script
