#include <fmt/core.h>

#include <algorithm>

#include "engine/script/bridge/Calls.h"
#include "engine/script/bridge/Convert.h"
#include "engine/script/bridge/Library.h"

namespace engine::script {
namespace {

constexpr const char* kClassMetatable = "engine.Class";

struct FoundField {
  const Field* field = nullptr;
  const std::type_info* owner = nullptr;

  void* In(Instance object) const {
    void* part = Upcast(object, *owner);
    if (!part) part = Upcast(OtherHalfOf(object), *owner);
    if (!part) throw ScriptError("the object has changed its class");
    return static_cast<char*>(part) + field->offset;
  }
};

// FindField also finds private fields, which are listed with their underscore, by the name without it.
FoundField FindField(const ScriptClass& searched, std::string_view name) {
  for (const ScriptClass* ancestor : searched.lineage) {
    if (!ancestor->type) continue;
    for (const auto fields : {ancestor->type->fields, ancestor->liveFields})
      for (const Field& field : fields)
        if (field.name == name || (field.name.ends_with('_') && field.name.substr(0, field.name.size() - 1) == name))
          return {&field, ancestor->info};
  }
  return {};
}

FoundField FindField(lua_State* lua, Instance object, std::string_view name) {
  const FoundField own = FindField(State::Of(lua).classes.Of(*object.info), name);
  const Instance other = own.field ? Instance() : OtherHalfOf(object);
  return other.address ? FindField(State::Of(lua).classes.Of(*other.info), name) : own;
}

// FieldBehind returns the name of the field that a property without accessors shows: allBuildings for AllBuildings.
std::string FieldBehind(std::string_view property) {
  std::string name(property);
  if (!name.empty()) name.front() = char(std::tolower(static_cast<unsigned char>(name.front())));
  return name;
}

// The property `colour` is read by Colour(), GetColour() or IsColour(), and written by SetColour().
std::string AccessorName(std::string_view prefix, std::string_view property) {
  const char first = char(std::toupper(static_cast<unsigned char>(property.front())));
  return fmt::format("{}{}{}", prefix, first, property.substr(1));
}

const Overloads* FindSetter(const ScriptClass& searched, std::string_view property) {
  return property.empty() ? nullptr : searched.Method(AccessorName("Set", property));
}

// FindGetter accepts only a method that needs nothing but the object and returns a value: `yard.place` calls no
// Place(building), and `door.open` no void Open().
const Overloads* FindGetter(const ClassIndex& classes, const ScriptClass& searched, std::string_view property,
                            int keptArguments) {
  if (property.empty()) return nullptr;
  const auto isGetter = [&](const Slot* slot) {
    const int given = slot->self ? 0 : keptArguments;
    return slot->signature->result.type && slot->signature->count <= given + classes.DefaultsOf(*slot).count;
  };
  const auto find = [&](const std::string& name) {
    const Overloads* found = searched.Method(name);
    return found && std::ranges::any_of(*found, isGetter) ? found : nullptr;
  };
  for (const std::string_view prefix : {"", "Get", "Is", "get_"})
    if (const Overloads* found = find(AccessorName(prefix, property))) return found;
  return find(fmt::format("get_{}", property));
}

[[noreturn]] void ThrowNoMember(const ScriptClass& searched, std::string_view name) {
  throw ScriptError(fmt::format("{} has no member {}", searched.Name(), name));
}

[[noreturn]] void ThrowCannotSet(const ScriptClass& searched, std::string_view name) {
  const Overloads* method = searched.Method(name);
  if (!method) ThrowNoMember(searched, name);
  if (method->front()->kind == SlotKind::Constant)
    throw ScriptError(fmt::format("{}.{} is a constant", searched.Name(), name));
  throw ScriptError(
      fmt::format("{0}.{1} is a method, which replace({0}, \"{1}\", ...) changes", searched.Name(), name));
}

// IndexMethods expects the object or class on the stack, then the name. It returns the number of results, and 0 if the
// class has no such method or property.
int IndexMethods(lua_State* lua, const ScriptClass& searched, int keptArguments) {
  const std::string_view name = TextAt(lua, 2);
  if (const Overloads* method = searched.Method(name)) {
    lua_settop(lua, 0);
    if (method->front()->kind == SlotKind::Constant) return CallCompiled(lua, *method);
    PushMethod(lua, *method);
    return 1;
  }
  const Overloads* getter = FindGetter(State::Of(lua).classes, searched, name, keptArguments);
  if (!getter) return 0;
  lua_settop(lua, keptArguments);
  return CallCompiled(lua, *getter);
}

// CallSetter expects the object or class, the name and the value on the stack. It returns false if there is no setter.
bool CallSetter(lua_State* lua, const ScriptClass& searched, bool isStatic) {
  const Overloads* setter = FindSetter(searched, TextAt(lua, 2));
  if (!setter) setter = searched.Method(fmt::format("set_{}", TextAt(lua, 2)));
  if (!setter) return false;
  lua_remove(lua, 2);
  if (isStatic) lua_remove(lua, 1);
  CallCompiled(lua, *setter);
  return true;
}

int PushField(lua_State* lua, const Box& box, Instance object, const FoundField& found) {
  if (!PushPlain(lua, found.field->type(), found.In(object)))
    PushInPlace(lua, found.field->type(), [box, found] { return found.In(box.Resolve()); });
  return 1;
}

// IndexRecord looks for a member by its exact name first. A class with a method ScriptMember(name) answers for the
// members that it lacks.
int IndexRecord(lua_State* lua, const Box& box) {
  const Instance object = box.Resolve();
  const std::string_view name = TextAt(lua, 2);
  const FoundField found = FindField(lua, object, name);
  if (found.field) return PushField(lua, box, object, found);

  const ScriptClass& searched = State::Of(lua).classes.Of(*object.info);
  if (const int results = IndexMethods(lua, searched, 1)) return results;
  const FoundField shown = FindField(lua, object, FieldBehind(name));
  if (shown.field) return PushField(lua, box, object, shown);
  if (const Overloads* own = searched.Method("ScriptMember")) return CallCompiled(lua, *own);
  ThrowNoMember(searched, name);
}

int IndexList(lua_State* lua, const Box& box) {
  const Type& type = *box.type;
  const auto index = size_t(lua_tointeger(lua, 2) - 1);
  if (index >= type.count(box.find())) return 0;
  PushInPlace(lua, type.element(), [box, index] {
    void* list = box.find();
    if (index >= box.type->count(list)) throw ScriptError("the list has become shorter");
    return box.type->at(list, index);
  });
  return 1;
}

std::shared_ptr<void> ReadKey(lua_State* lua, const Type& map) {
  std::shared_ptr<void> key = NewValue(map.key());
  Read(lua, 2, map.key(), key.get());
  return key;
}

int IndexMap(lua_State* lua, const Box& box) {
  const std::shared_ptr<void> key = ReadKey(lua, *box.type);
  if (!box.type->find(box.find(), key.get(), false)) return 0;
  PushInPlace(lua, box.type->element(), [box, key] {
    void* value = box.type->find(box.find(), key.get(), false);
    if (!value) throw ScriptError("the entry has been removed");
    return value;
  });
  return 1;
}

int IndexBox(lua_State* lua) {
  const Box& box = CheckBox(lua, 1);
  if (box.type->kind == Kind::List) return IndexList(lua, box);
  return box.type->kind == Kind::Map ? IndexMap(lua, box) : IndexRecord(lua, box);
}

// Assign stores the third value of the stack. A new list or map is built separately first, because it may be made of
// the old one's elements, and because an error in it must not cost the old one.
void Assign(lua_State* lua, const Type& type, void* place) {
  if (type.kind != Kind::List && type.kind != Kind::Map) return Read(lua, 3, type, place);
  const std::shared_ptr<void> built = NewValue(type);
  Read(lua, 3, type, built.get());
  CopyOf(type, place, built.get());
}

// AssignInList allows what a Lua table allows: appending behind the last element, and dropping the last one by
// assigning nil.
void AssignInList(lua_State* lua, const Type& type, void* list) {
  const auto index = size_t(lua_tointeger(lua, 2) - 1);
  const size_t count = type.count(list);
  if (index > count) throw ScriptError("no such place in the list");
  if (lua_isnil(lua, 3) && index + 1 >= count) return type.resize(list, index);
  if (FitOf(lua, 3, type.element()) == Fit::None || (index == count && !type.element().make))
    throw ScriptError(fmt::format("{} does not belong in a {}", Describe(lua, 3), NameOf(type)));
  if (index == count) type.resize(list, count + 1);
  Assign(lua, type.element(), type.at(list, index));
}

void AssignInMap(lua_State* lua, const Type& type, void* map) {
  const std::shared_ptr<void> key = ReadKey(lua, type);
  if (lua_isnil(lua, 3)) return type.remove(map, key.get());
  if (FitOf(lua, 3, type.element()) == Fit::None)
    throw ScriptError(fmt::format("{} does not belong in a {}", Describe(lua, 3), NameOf(type)));
  Assign(lua, type.element(), type.find(map, key.get(), true));
}

// AssignThroughGetter serves properties that an exposed function gives by reference. It returns false if the value
// cannot be written that way.
bool AssignThroughGetter(lua_State* lua, const ScriptClass& searched, int keptArguments) {
  const Overloads* getter = FindGetter(State::Of(lua).classes, searched, TextAt(lua, 2), keptArguments);
  const Slot* slot = getter ? getter->front() : nullptr;
  if (!slot || !slot->owner || slot->signature->result.passing != Passing::Write) return false;
  const Type& type = slot->signature->result.type();
  const Finder place = type.whole ? nullptr : AccessorOf(lua, *slot);
  if (place) Assign(lua, type, place());
  return bool(place);
}

// AssignInRecord prefers a setter to the field of its name, because the setter may do more than store. A property that
// has only a getter is not written past it.
int AssignInRecord(lua_State* lua, Instance object) {
  const ScriptClass& searched = State::Of(lua).classes.Of(*object.info);
  const std::string_view name = TextAt(lua, 2);
  FoundField stored = FindField(lua, object, name);
  const Overloads* setter = FindSetter(searched, name);
  if (!stored.field || (setter && setter->front()->kind == SlotKind::Exposed)) {
    if (CallSetter(lua, searched, false) || AssignThroughGetter(lua, searched, 1)) return 0;
    if (FindGetter(State::Of(lua).classes, searched, name, 1))
      throw ScriptError(fmt::format("{}.{} can only be read", searched.Name(), name));
    stored = FindField(lua, object, FieldBehind(name));
    if (!stored.field) ThrowCannotSet(searched, name);
  }
  Assign(lua, stored.field->type(), stored.In(object));
  return 0;
}

int AssignInBox(lua_State* lua) {
  const Box& box = CheckBox(lua, 1);
  if (box.type->kind == Kind::Record) return AssignInRecord(lua, box.Resolve());
  (box.type->kind == Kind::List ? AssignInList : AssignInMap)(lua, *box.type, box.find());
  return 0;
}

int LengthOfBox(lua_State* lua) {
  const Box& box = CheckBox(lua, 1);
  if (box.type->kind == Kind::Record) throw ScriptError(Describe(lua, 1) + " has no length");
  lua_pushinteger(lua, lua_Integer(box.type->count(box.find())));
  return 1;
}

// The upvalues of NextInBox are the keys as they were when the walk began, and the position in them.
int NextInBox(lua_State* lua) {
  const lua_Integer position = lua_tointeger(lua, lua_upvalueindex(2)) + 1;
  lua_pushinteger(lua, position);
  lua_replace(lua, lua_upvalueindex(2));
  if (lua_rawgeti(lua, lua_upvalueindex(1), position) == LUA_TNIL) return 1;
  lua_pushvalue(lua, -1);
  lua_gettable(lua, 1);
  return 2;
}

void PushKeys(lua_State* lua, const Box& box) {
  lua_newtable(lua);
  const auto append = [lua] { lua_rawseti(lua, -2, lua_Integer(lua_rawlen(lua, -2)) + 1); };
  if (box.type->kind == Kind::Map) {
    return box.type->each(box.find(), [&](const void* key, void*) {
      if (PushPlain(lua, box.type->key(), const_cast<void*>(key))) append();
    });
  }
  if (box.type->kind == Kind::List) {
    for (size_t i = 1; i <= box.type->count(box.find()); ++i) {
      lua_pushinteger(lua, lua_Integer(i));
      append();
    }
    return;
  }
  const auto& lineage = State::Of(lua).classes.Of(*box.Resolve().info).lineage;
  for (auto ancestor = lineage.rbegin(); ancestor != lineage.rend(); ++ancestor) {
    if (!(*ancestor)->type) continue;
    for (const Field& field : (*ancestor)->type->fields) {
      PushText(lua, field.name);
      append();
    }
  }
}

int PairsOfBox(lua_State* lua) {
  PushKeys(lua, CheckBox(lua, 1));
  lua_pushinteger(lua, 0);
  lua_pushcclosure(lua, Protected<NextInBox>, 2);
  lua_pushvalue(lua, 1);
  return 2;
}

int BoxesEqual(lua_State* lua) {
  const Box* first = BoxAt(lua, 1);
  const Box* second = BoxAt(lua, 2);
  const Instance object = first && second ? first->TryResolve() : Instance();
  lua_pushboolean(lua, object.address && object == second->TryResolve());
  return 1;
}

int BoxToString(lua_State* lua) {
  PushText(lua, Describe(lua, 1));
  return 1;
}

// CollectBox empties the box but does not destroy it, because a finalizer of the script may still use it afterwards.
int CollectBox(lua_State* lua) {
  auto& box = const_cast<Box&>(CheckBox(lua, 1));
  box = {box.type};
  return 0;
}

const ScriptClass& CheckClass(lua_State* lua) {
  return **static_cast<const ScriptClass**>(luaL_checkudata(lua, 1, kClassMetatable));
}

// ObtainSharedObject returns the object that holds a class's settings: GlobalConfig.GameTime stands for
// GlobalConfig.Current().GameTime. It calls a static method without parameters that returns a reference or a shared
// pointer, and that may make the object first.
std::optional<Box> ObtainSharedObject(const ScriptClass& searched) {
  const auto isOwn = [&searched](const Type& type) { return searched.info && *type.info == *searched.info; };
  for (const auto& [name, overloads] : searched.methods) {
    for (const Slot* slot : overloads) {
      const Parameter& result = slot->signature->result;
      if (slot->self || slot->signature->count > 0 || !result.type || slot->kind == SlotKind::Constant) continue;
      const Type& type = result.type();
      if (result.passing != Passing::Copy && isOwn(type))
        return Box{&type, [slot] { return slot->invoke(*slot, nullptr, nullptr); }};
      if (type.kind != Kind::Pointer || !isOwn(type.element())) continue;
      const std::shared_ptr<void> pointer(slot->invoke(*slot, nullptr, nullptr), slot->signature->endResult);
      if (const std::shared_ptr<void> owner = type.share(pointer.get()))
        return Box{&type.element(), Owned(owner, owner.get()), owner};
    }
  }
  return {};
}

FoundField FindSetting(const ScriptClass& searched, std::string_view name) {
  const FoundField own = FindField(searched, name);
  return own.field ? own : FindField(searched, FieldBehind(name));
}

int IndexClass(lua_State* lua) {
  const ScriptClass& searched = CheckClass(lua);
  const std::string_view name = TextAt(lua, 2);
  if (const auto member = searched.type ? EnumValue(*searched.type, name) : std::nullopt) {
    lua_pushinteger(lua, *member);
    return 1;
  }
  const auto pushNested = [&](const ScriptClass* outer) {
    const ScriptClass* nested = State::Of(lua).classes.Find(fmt::format("{}.{}", outer->qualifiedName, name));
    if (nested) PushClass(lua, *nested);
    return nested != nullptr;
  };
  if (pushNested(&searched)) return 1;
  if (const int results = IndexMethods(lua, searched, 0)) return results;
  if (std::any_of(searched.lineage.begin() + 1, searched.lineage.end(), pushNested)) return 1;
  const FoundField setting = FindSetting(searched, name);
  const std::optional<Box> shared = setting.field ? ObtainSharedObject(searched) : std::nullopt;
  if (!shared) ThrowNoMember(searched, name);
  return PushField(lua, *shared, shared->Resolve(), setting);
}

int AssignInClass(lua_State* lua) {
  const ScriptClass& searched = CheckClass(lua);
  const std::string_view name = TextAt(lua, 2);
  if (CallSetter(lua, searched, true) || AssignThroughGetter(lua, searched, 0)) return 0;
  const FoundField setting = FindSetting(searched, name);
  const std::optional<Box> shared = setting.field ? ObtainSharedObject(searched) : std::nullopt;
  if (!shared) ThrowCannotSet(searched, name);
  Assign(lua, setting.field->type(), setting.In(shared->Resolve()));
  return 0;
}

int CallClass(lua_State* lua) {
  const ScriptClass& made = CheckClass(lua);
  lua_remove(lua, 1);
  return Construct(lua, made);
}

int ClassToString(lua_State* lua) {
  PushText(lua, CheckClass(lua).Name());
  return 1;
}

constexpr luaL_Reg kBoxFunctions[] = {{"__index", Protected<IndexBox>},  {"__newindex", Protected<AssignInBox>},
                                      {"__len", Protected<LengthOfBox>}, {"__pairs", Protected<PairsOfBox>},
                                      {"__eq", Protected<BoxesEqual>},   {"__tostring", Protected<BoxToString>},
                                      {"__gc", Protected<CollectBox>},   {nullptr, nullptr}};

constexpr luaL_Reg kClassFunctions[] = {{"__index", Protected<IndexClass>},
                                        {"__newindex", Protected<AssignInClass>},
                                        {"__call", Protected<CallClass>},
                                        {"__tostring", Protected<ClassToString>},
                                        {nullptr, nullptr}};

}  // namespace

void OpenMembers(lua_State* lua) {
  luaL_newmetatable(lua, kBoxMetatable);
  luaL_setfuncs(lua, kBoxFunctions, 0);
  luaL_newmetatable(lua, kClassMetatable);
  luaL_setfuncs(lua, kClassFunctions, 0);

  luaL_newmetatable(lua, kEntryBoxes);
  lua_pushliteral(lua, "v");
  lua_setfield(lua, -2, "__mode");
  lua_pushvalue(lua, -1);
  lua_setmetatable(lua, -2);
  lua_pop(lua, 3);
}

void PushClass(lua_State* lua, const ScriptClass& pushed) {
  if (lua_rawgetp(lua, LUA_REGISTRYINDEX, &pushed) != LUA_TNIL) return;
  lua_pop(lua, 1);
  *static_cast<const ScriptClass**>(lua_newuserdatauv(lua, sizeof(ScriptClass*), 0)) = &pushed;
  luaL_setmetatable(lua, kClassMetatable);
  lua_pushvalue(lua, -1);
  lua_rawsetp(lua, LUA_REGISTRYINDEX, &pushed);
}

const ScriptClass* ClassAt(lua_State* lua, int index) {
  void* found = lua_type(lua, index) == LUA_TUSERDATA ? luaL_testudata(lua, index, kClassMetatable) : nullptr;
  return found ? *static_cast<const ScriptClass**>(found) : nullptr;
}

}  // namespace engine::script
