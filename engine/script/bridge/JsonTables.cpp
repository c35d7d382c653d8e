// JSON values reach scripts as plain tables, and tables come back as JSON: a list if it has a first element, else an
// object with its keys in order.
#include <fmt/core.h>
#include <boost/json/value.hpp>

#include "engine/script/bridge/Convert.h"
#include "engine/script/bridge/Library.h"

namespace engine::script {
namespace {

namespace json = boost::json;

constexpr int kMaxDepth = 64;

void PushJson(lua_State* lua, const json::value& value);

void PushJson(lua_State* lua, const json::object& object) {
  lua_createtable(lua, 0, int(object.size()));
  for (const auto& member : object) {
    PushText(lua, {member.key().data(), member.key().size()});
    PushJson(lua, member.value());
    lua_rawset(lua, -3);
  }
}

void PushJson(lua_State* lua, const json::array& array) {
  lua_createtable(lua, int(array.size()), 0);
  for (size_t i = 0; i < array.size(); ++i) {
    PushJson(lua, array[i]);
    lua_rawseti(lua, -2, lua_Integer(i) + 1);
  }
}

void PushJson(lua_State* lua, const json::value& value) {
  luaL_checkstack(lua, 4, nullptr);
  if (value.is_object()) return PushJson(lua, value.get_object());
  if (value.is_array()) return PushJson(lua, value.get_array());
  if (value.is_string()) return PushText(lua, {value.get_string().data(), value.get_string().size()});
  if (value.is_bool()) return lua_pushboolean(lua, value.get_bool());
  if (value.is_int64()) return lua_pushinteger(lua, value.get_int64());
  if (value.is_number()) return lua_pushnumber(lua, value.to_number<double>());
  lua_pushnil(lua);
}

json::value ReadJson(lua_State* lua, int index, int depth);

// RefuseOtherKeys throws for a table that is partly a list, because its other keys would be lost: for example, those of
// a diary by days that begins on day 1 and skips one. `n` is what table.pack adds.
void RefuseOtherKeys(lua_State* lua, int table, lua_Integer length) {
  for (lua_pushnil(lua); lua_next(lua, table); lua_pop(lua, 1)) {
    if (lua_isinteger(lua, -2) && lua_tointeger(lua, -2) >= 1 && lua_tointeger(lua, -2) <= length) continue;
    const std::string key = luaL_tolstring(lua, -2, nullptr);
    lua_pop(lua, 1);
    if (key != "n") throw ScriptError(fmt::format("a JSON list of {} has no place for the key {}", length, key));
  }
}

json::array ReadArray(lua_State* lua, int table, int depth) {
  json::array array;
  const auto length = lua_Integer(lua_rawlen(lua, table));
  RefuseOtherKeys(lua, table, length);
  for (lua_Integer i = 1; i <= length; ++i) {
    lua_rawgeti(lua, table, i);
    array.push_back(ReadJson(lua, lua_gettop(lua), depth + 1));
    lua_pop(lua, 1);
  }
  return array;
}

json::object ReadObject(lua_State* lua, int table, int depth) {
  json::object object;
  const lua_Integer count = PushSortedKeys(lua, table);
  for (lua_Integer i = 1; i <= count; ++i) {
    lua_rawgeti(lua, -1, i);
    lua_pushvalue(lua, -1);
    lua_rawget(lua, table);
    json::value member = ReadJson(lua, lua_gettop(lua), depth + 1);
    object[std::string(TextAt(lua, -2))] = std::move(member);
    lua_pop(lua, 2);
  }
  lua_pop(lua, 1);
  return object;
}

json::value ReadJson(lua_State* lua, int index, int depth) {
  if (depth > kMaxDepth || !lua_checkstack(lua, 8)) throw ScriptError("nested too deeply");
  switch (lua_type(lua, index)) {
    case LUA_TNIL:
      return nullptr;
    case LUA_TBOOLEAN:
      return bool(lua_toboolean(lua, index));
    case LUA_TNUMBER:
      return lua_isinteger(lua, index) ? json::value(lua_tointeger(lua, index)) : json::value(lua_tonumber(lua, index));
    case LUA_TSTRING:
      return json::value(std::string(TextAt(lua, index)));
    case LUA_TTABLE:
      if (lua_rawlen(lua, index) > 0) return ReadArray(lua, index, depth);
      return ReadObject(lua, index, depth);
    default:
      throw ScriptError(Describe(lua, index) + " cannot be written as JSON");
  }
}

Fit FitOfTable(lua_State* lua, int index) {
  return lua_istable(lua, index) ? Fit::Loose : Fit::None;
}

template <class T, T (*kRead)(lua_State*, int, int)>
constexpr Special SpecialOf(Fit (*fit)(lua_State*, int)) {
  return {TypeOf<T>, [](lua_State* lua, void* value) { PushJson(lua, *static_cast<T*>(value)); }, fit,
          [](lua_State* lua, int index, void* place) { *static_cast<T*>(place) = kRead(lua, index, 0); }};
}

constexpr Special kJsonSpecials[] = {
    SpecialOf<json::value, ReadJson>([](lua_State*, int) { return Fit::Loose; }),
    SpecialOf<json::object, ReadObject>(FitOfTable),
    SpecialOf<json::array, ReadArray>(FitOfTable),
};

}  // namespace

std::span<const Special> JsonSpecials() {
  return kJsonSpecials;
}

}  // namespace engine::script
