#include <fmt/core.h>

#include <algorithm>
#include <variant>

#include "engine/script/Conversion.h"
#include "engine/script/bridge/Calls.h"
#include "engine/script/bridge/Convert.h"
#include "engine/script/bridge/Library.h"

namespace engine::script {
namespace {

// The conversion of a table that contains itself ends at this stack size.
constexpr int kMaxStackInConversion = 1000;
constexpr lua_Integer kMaxListLength = 1 << 24;

auto& ListedConversions() {
  static std::vector<std::pair<TypeGetter, Conversion>> listed;
  return listed;
}

auto& ListedImplementations() {
  static std::vector<std::pair<TypeGetter, Implementation>> listed;
  return listed;
}

struct Halves {
  TypeGetter type = nullptr, other = nullptr;
  OtherHalf find = nullptr;
};

auto& ListedHalves() {
  static std::vector<Halves> listed;
  return listed;
}

Implementation ImplementationOf(const Type& interface) {
  for (const auto& [type, implement] : ListedImplementations())
    if (type == interface.self) return implement;
  return nullptr;
}

Fit FitIf(bool fits, Fit fit = Fit::Exact) {
  return fits ? fit : Fit::None;
}

[[noreturn]] void ThrowMisfit(lua_State* lua, int index, const Type& type) {
  throw ScriptError(fmt::format("{} expected, got {}", NameOf(type), Describe(lua, index)));
}

Fit FitOfInteger(lua_State* lua, int index, const Type& type) {
  if (lua_type(lua, index) == LUA_TSTRING) return FitIf(EnumValue(type, TextAt(lua, index)).has_value(), Fit::Loose);
  int isWhole = 0;
  lua_tointegerx(lua, index, &isWhole);
  return FitIf(isWhole, lua_isinteger(lua, index) && type.kind == Kind::Int ? Fit::Exact : Fit::Loose);
}

Fit FitOfPointer(lua_State* lua, int index, const Type& type) {
  if (const Box* box = BoxAt(lua, index)) {
    const Instance object = box->TryResolve();
    return object.address ? FitIf(Upcast(object, *type.element().info)) : Fit::Loose;
  }
  if (lua_isnil(lua, index) || (lua_isfunction(lua, index) && ImplementationOf(type.element()))) return Fit::Loose;
  return FitIf(type.kind == Kind::Pointer && FitOf(lua, index, type.element()) != Fit::None, Fit::Loose);
}

// FitsInOrder tells a record whose fields are given in order from a list or dictionary of records. Only a table that
// begins with a table is in doubt.
bool FitsInOrder(lua_State* lua, int index, const Type& type) {
  index = lua_absindex(lua, index);
  lua_pushnil(lua);
  if (!lua_next(lua, index)) return true;
  bool fits = !lua_isinteger(lua, -2) || !lua_istable(lua, -1);
  if (!fits && type.make) {
    const std::shared_ptr<void> record = NewValue(type);
    lua_Integer position = lua_tointeger(lua, -2);
    EachField(type, record.get(), [&](const Field& field, void*) {
      if (--position == 0) fits = FitOf(lua, lua_gettop(lua), field.type()) != Fit::None;
    });
  }
  lua_pop(lua, 2);
  return fits;
}

Fit FitOfComposite(lua_State* lua, int index, const Type& type) {
  if (BoxAt(lua, index)) return FitIf(AddressIn(lua, index, type));
  if (type.kind != Kind::Record) return FitIf(lua_istable(lua, index) || lua_isnil(lua, index), Fit::Loose);
  if (lua_isstring(lua, index)) return FitIf(type.parse, Fit::Loose);
  const bool fits = lua_istable(lua, index) && !type.entry && (!type.name.empty() || type.base);
  return FitIf(fits && FitsInOrder(lua, index, type), Fit::Loose);
}

// ReadImplementation gives the same object for the same function, so that a listener can be removed again.
void ReadImplementation(lua_State* lua, int index, const Type& type, void* place) {
  const Type& interface = type.element();
  std::shared_ptr<void>& object = State::Of(lua).implementations[{Reference::To(lua, index), &interface}];
  if (!object) object = ImplementationOf(interface)(Callable(ReadValue(lua, index)));
  StorePointer(type, place, InstanceOf(interface, object.get()), object);
}

void ReadPointer(lua_State* lua, int index, const Type& type, void* place) {
  if (lua_isfunction(lua, index)) return ReadImplementation(lua, index, type, place);
  const Box* box = BoxAt(lua, index);
  if (box || lua_isnil(lua, index)) {
    const bool mayBeGone = !box || box->type->entry;  // a destroyed object is read as null
    const Instance object = !box ? Instance() : mayBeGone ? box->TryResolve() : box->Resolve();
    if (!StorePointer(type, place, object, box ? box->owner : nullptr))
      throw ScriptError(fmt::format("this {} cannot be kept by compiled code", NameOf(type)));
    return;
  }
  type.resize(place, 0);
  type.resize(place, 1);
  if (type.count(place) == 0) ThrowMisfit(lua, index, type);
  Read(lua, index, type.element(), type.at(place, 0));
}

// ReadList takes the length from `n` if there is one: table.pack sets it, for lists with nil in them.
void ReadList(lua_State* lua, int index, const Type& type, void* list) {
  const bool packed = RawField(lua, index, "n") == LUA_TNUMBER;
  const lua_Integer count = packed ? lua_tointeger(lua, -1) : lua_Integer(lua_rawlen(lua, index));
  lua_pop(lua, 1);
  if (count < 0 || count > kMaxListLength) throw ScriptError("the list is too long");
  type.resize(list, size_t(count));
  if (type.count(list) != size_t(count)) ThrowMisfit(lua, index, type);
  for (lua_Integer i = 0; i < count; ++i) {
    lua_rawgeti(lua, index, i + 1);
    Read(lua, -1, type.element(), type.at(list, size_t(i)));
    lua_pop(lua, 1);
  }
}

// RefuseUnknownFields throws for a misspelt name. Otherwise its field would stay empty without any message.
void RefuseUnknownFields(lua_State* lua, int index, const Type& type, void* record) {
  std::vector<std::string_view> names;
  EachField(type, record, [&](const Field& field, void*) { names.push_back(field.name); });
  for (lua_pushnil(lua); lua_next(lua, index); lua_pop(lua, 1)) {
    const bool isName = lua_type(lua, -2) == LUA_TSTRING;
    const std::string_view name = isName ? TextAt(lua, -2) : "";
    const lua_Integer position = lua_tointeger(lua, -2);
    if (isName ? name != "n" && std::ranges::count(names, name) == 0 : position < 1 || position > std::ssize(names))
      throw ScriptError(fmt::format("{} has no field {}", NameOf(type), isName ? name : std::to_string(position)));
  }
}

// ReadMap adds entries in the order of their keys, since a Lua table has no order.
void ReadMap(lua_State* lua, int index, const Type& type, void* map) {
  const std::shared_ptr<void> key = NewValue(type.key());
  const lua_Integer count = PushSortedKeys(lua, index);
  for (lua_Integer i = 1; i <= count; ++i) {
    lua_rawgeti(lua, -1, i);
    Read(lua, -1, type.key(), key.get());
    lua_rawget(lua, index);
    Read(lua, -1, type.element(), type.find(map, key.get(), true));
    lua_pop(lua, 1);
  }
  lua_pop(lua, 1);
}

// ReadRecord takes fields by name or in order: {x = 1, y = 2} or {1, 2}.
void ReadRecord(lua_State* lua, int index, const Type& type, void* record) {
  RefuseUnknownFields(lua, index, type, record);
  lua_Integer position = 0;
  EachField(type, record, [&](const Field& field, void* value) {
    if (lua_rawgeti(lua, index, ++position) == LUA_TNIL) {
      lua_pop(lua, 1);
      RawField(lua, index, field.name);
    }
    if (!lua_isnil(lua, -1)) Read(lua, -1, field.type(), value);
    lua_pop(lua, 1);
  });
}

void ReadComposite(lua_State* lua, int index, const Type& type, void* place) {
  for (const auto& [converted, convert] : ListedConversions())
    if (converted == type.self) return convert(ReadValue(lua, index), place);
  if (const void* source = AddressIn(lua, index, type)) {
    if (!CopyOf(type, place, source)) throw ScriptError(fmt::format("scripts cannot copy a {}", NameOf(type)));
    return;
  }
  if (type.kind == Kind::Record) {
    if (lua_istable(lua, index)) return ReadRecord(lua, index, type, place);
    lua_pushvalue(lua, index);  // a copy, because lua_tolstring turns a number into text in place
    type.parse(place, TextAt(lua, -1));
    return lua_pop(lua, 1);
  }
  type.resize(place, 0);
  if (lua_istable(lua, index)) (type.kind == Kind::List ? ReadList : ReadMap)(lua, index, type, place);
}

void ReadCallback(lua_State* lua, int index, const Type& type, void* place) {
  if (lua_isnil(lua, index)) return type.copy(place, NewValue(type).get());
  const Value* compiled = CallbackAt(lua, index);
  if (compiled && compiled->HeldType().type == type.self) return type.copy(place, compiled->Held());
  type.callback->bind(place, Reference::To(lua, index));
}

}  // namespace

bool ListConversion(TypeGetter type, Conversion convert) {
  ListedConversions().emplace_back(type, convert);
  return true;
}

bool ListImplementation(TypeGetter interface, Implementation implement) {
  ListedImplementations().emplace_back(interface, implement);
  return true;
}

bool ListOtherHalf(TypeGetter type, TypeGetter other, OtherHalf find) {
  ListedHalves().push_back({type, other, find});
  return true;
}

Instance OtherHalfOf(Instance object) {
  for (const Halves& halves : ListedHalves())
    if (void* half = object.address ? Upcast(object, *halves.type().info) : nullptr)
      if (void* other = halves.find(half)) return InstanceOf(halves.other(), other);
  return {};
}

Fit FitOf(lua_State* lua, int index, const Type& type) {
  if (const Special* special = SpecialFor(type.callback ? TypeOf<Callable>() : type)) return special->fit(lua, index);
  switch (type.kind) {
    case Kind::Bool:
      return FitIf(lua_isboolean(lua, index));
    case Kind::Int:
    case Kind::Enum:
      return FitOfInteger(lua, index, type);
    case Kind::Float:
      return FitIf(lua_type(lua, index) == LUA_TNUMBER, lua_isinteger(lua, index) ? Fit::Loose : Fit::Exact);
    case Kind::Text:
      if (lua_type(lua, index) == LUA_TSTRING) return Fit::Exact;
      return FitIf(lua_isnil(lua, index) || ClassAt(lua, index), Fit::Loose);
    case Kind::Optional:
      return lua_isnil(lua, index) ? Fit::Loose : FitOf(lua, index, type.element());
    case Kind::Pointer:
    case Kind::Ref:
    case Kind::Address:
      return FitOfPointer(lua, index, type);
    default:
      return FitOfComposite(lua, index, type);
  }
}

void Read(lua_State* lua, int index, const Type& type, void* place) {
  index = lua_absindex(lua, index);
  if (lua_gettop(lua) > kMaxStackInConversion || !lua_checkstack(lua, 8)) throw ScriptError("nested too deeply");
  if (FitOf(lua, index, type) == Fit::None) ThrowMisfit(lua, index, type);
  if (const Special* special = SpecialFor(type)) return special->read(lua, index, place);
  if (type.callback) return ReadCallback(lua, index, type, place);

  switch (type.kind) {
    case Kind::Bool:
      *static_cast<bool*>(place) = lua_toboolean(lua, index);
      return;
    case Kind::Int:
    case Kind::Enum:
      if (lua_type(lua, index) == LUA_TSTRING) return StoreInt(type, place, *EnumValue(type, TextAt(lua, index)));
      return StoreInt(type, place, lua_tointeger(lua, index));
    case Kind::Float:
      return StoreFloat(type, place, lua_tonumber(lua, index));
    case Kind::Text:
      *static_cast<std::string*>(place) = TextAt(lua, index);
      return;
    case Kind::Optional:
      type.resize(place, lua_isnil(lua, index) ? 0 : 1);
      if (type.count(place) > 0) Read(lua, index, type.element(), type.at(place, 0));
      return;
    case Kind::Pointer:
    case Kind::Ref:
    case Kind::Address:
      return ReadPointer(lua, index, type, place);
    default:
      return ReadComposite(lua, index, type, place);
  }
}

bool TryRead(const Reference& value, const Type& type, void* place) {
  const Visit visit(value.Owner());
  value.Push(visit.Lua());
  if (FitOf(visit.Lua(), -1, type) == Fit::None) return false;
  Read(visit.Lua(), -1, type, place);
  return true;
}

Value ReadValue(lua_State* lua, int index) {
  switch (lua_type(lua, index)) {
    case LUA_TNONE:
    case LUA_TNIL:
      return {};
    case LUA_TBOOLEAN:
      return bool(lua_toboolean(lua, index));
    case LUA_TNUMBER:
      return lua_isinteger(lua, index) ? Value(int64_t(lua_tointeger(lua, index))) : Value(lua_tonumber(lua, index));
    case LUA_TSTRING:
      return TextAt(lua, index);
    default:
      break;
  }
  if (const Value* compiled = CallbackAt(lua, index)) return *compiled;
  if (ClassAt(lua, index)) return TextAt(lua, index);
  return Value::Of({TypeOf<Reference>}, Reference::To(lua, index));
}

// TextAt takes a class for its name.
std::string_view TextAt(lua_State* lua, int index) {
  if (const ScriptClass* named = ClassAt(lua, index)) return named->Name();
  size_t size = 0;
  const char* text = lua_tolstring(lua, index, &size);
  return text ? std::string_view(text, size) : "";
}

void* AddressIn(lua_State* lua, int index, const Type& type) {
  const Box* box = BoxAt(lua, index);
  if (!box) return nullptr;
  const Instance object = box->Resolve();
  void* address = Upcast(object, *type.info);
  return address ? address : Upcast(OtherHalfOf(object), *type.info);
}

int RawField(lua_State* lua, int table, std::string_view name) {
  table = lua_absindex(lua, table);
  PushText(lua, name);
  return lua_rawget(lua, table);
}

// PushSortedKeys puts numbers before texts; other keys are an error.
lua_Integer PushSortedKeys(lua_State* lua, int table) {
  table = lua_absindex(lua, table);
  std::vector<std::variant<lua_Integer, std::string>> keys;
  for (lua_pushnil(lua); lua_next(lua, table); lua_pop(lua, 1)) {
    if (lua_isinteger(lua, -2))
      keys.emplace_back(lua_tointeger(lua, -2));
    else if (lua_type(lua, -2) == LUA_TSTRING)
      keys.emplace_back(std::string(TextAt(lua, -2)));
    else
      throw ScriptError(Describe(lua, -2) + " cannot be a key");
  }
  std::sort(keys.begin(), keys.end());

  lua_createtable(lua, int(keys.size()), 0);
  lua_Integer count = 0;
  for (const auto& key : keys) {
    if (const auto* text = std::get_if<std::string>(&key))
      PushText(lua, *text);
    else
      lua_pushinteger(lua, std::get<lua_Integer>(key));
    lua_rawseti(lua, -2, ++count);
  }
  return count;
}

std::string Describe(lua_State* lua, int index) {
  if (const ScriptClass* named = ClassAt(lua, index)) return fmt::format("class {}", named->Name());
  const Box* box = BoxAt(lua, index);
  if (!box) return lua_isinteger(lua, index) ? "integer" : luaL_typename(lua, index);
  if (box->type->kind != Kind::Record) return NameOf(*box->type);
  const Instance object = box->TryResolve();
  return object.address ? std::string(ShortName(QualifiedName(*object.info))) : "something that is gone";
}

bool IsPointer(const Type& type) {
  return type.kind == Kind::Ref || type.kind == Kind::Pointer || type.kind == Kind::Address;
}

bool StorePointer(const Type& type, void* place, Instance object, const std::shared_ptr<void>& owner) {
  void* part = Upcast(object, *type.element().info);
  if (object.address && !part) return false;
  if (type.kind == Kind::Address) {
    *static_cast<void**>(place) = part;
  } else if (type.kind == Kind::Ref) {
    if (part && !EntryOf(object)) return false;
    type.aim(place, EntryOf(object));
  } else {
    if (part && !owner) return false;
    type.adopt(place, part ? std::shared_ptr<void>(owner, part) : nullptr);
  }
  return true;
}

bool CopyOf(const Type& type, void* to, const void* from) {
  if (type.kind == Kind::Record && !type.copy && type.name.empty() && !type.base) return false;
  type.copy ? type.copy(to, from) : CopyValue(type, to, from);
  return true;
}

double LoadFloat(const Type& type, const void* place) {
  return type.size == sizeof(float) ? *static_cast<const float*>(place) : *static_cast<const double*>(place);
}

void StoreFloat(const Type& type, void* place, double value) {
  if (type.size == sizeof(float))
    *static_cast<float*>(place) = float(value);
  else
    *static_cast<double*>(place) = value;
}

}  // namespace engine::script
